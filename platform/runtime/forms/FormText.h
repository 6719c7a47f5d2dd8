#pragma once

#include <string>
#include <string_view>

#include "TComponent.h"

// Form descriptions are UTF-8 texts, compiled into the program:
//
//   MainForm: TMainForm {
//     Caption = "VX72LT"                     # a comment
//     Font.Height = -13
//     BorderIcons = [biSystemMenu, biMinimize]
//     Filter.Items = ( "a" "b" )             # a list of values
//     Panels = < { Width = 50 } { } >        # a collection
//     Icon.Data = x"00000100"                # bytes
//     Glyph.Data = asset"GlyphLoad"          # the bytes of a compiled-in file
//     OnClose = FormClose
//     Toolbar: TPanel { Align = alTop }      # a child component
//   }
//
// Wide texts are w"…", texts may hold \" \\ \n \r \t and \xHH. Variants also know `empty`, `null`,
// date(…) and currency(…).

// To the form that TReader reads, and back. An error names the line.
std::string ParseFormText(std::string_view text);
std::string WriteFormText(std::string_view stored);

// Reads a form description into a component that its constructor is just building, or, with nil,
// into a new one of the class that it names.
TComponent* ReadForm(std::string_view text, TComponent* root);
// The description of a component as it is now.
std::string DescribeForm(TComponent* root);
