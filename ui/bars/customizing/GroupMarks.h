#pragma once

class TdxBarItemLink;

// Whether people see a group begin with this link.
void MarkGroup(TdxBarItemLink* link, bool begins);
