#pragma once

class TdxBarItemLink;
class TdxBarItemLinks;

// What can be done with a link while its bar is customized.
void FillWithLinkActions(TdxBarItemLinks* links, TdxBarItemLink* link);
