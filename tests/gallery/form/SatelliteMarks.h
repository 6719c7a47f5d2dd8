#pragma once

class TComponent;
class TImageList;
class TTreeNodes;

// What pages with trees and pictures show: round marks in two colours, and satellites by family.
TImageList* MakeSatelliteMarks(TComponent* owner);
void AddSatellites(TTreeNodes* nodes);
