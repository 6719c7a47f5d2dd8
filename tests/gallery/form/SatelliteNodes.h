#pragma once

class TTreeNodes;

// What pages with trees show: satellites by family.
void AddSatellites(TTreeNodes* nodes);
