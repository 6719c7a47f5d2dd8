#pragma once

#include "ResourceStrings.h"

// Every text that the bars and their dialogs show.
#define BAR_STRINGS(S)                                                                             \
  S(dxSBAR_LOOKUPDIALOGCAPTION, "Select value")                                                    \
  S(dxSBAR_LOOKUPDIALOGOK, "OK")                                                                   \
  S(dxSBAR_LOOKUPDIALOGCANCEL, "Cancel")                                                           \
  S(dxSBAR_DIALOGOK, "OK")                                                                         \
  S(dxSBAR_DIALOGCANCEL, "Cancel")                                                                 \
  S(dxSBAR_COLOR_STR_0, "Black")                                                                   \
  S(dxSBAR_COLOR_STR_1, "Maroon")                                                                  \
  S(dxSBAR_COLOR_STR_2, "Green")                                                                   \
  S(dxSBAR_COLOR_STR_3, "Olive")                                                                   \
  S(dxSBAR_COLOR_STR_4, "Navy")                                                                    \
  S(dxSBAR_COLOR_STR_5, "Purple")                                                                  \
  S(dxSBAR_COLOR_STR_6, "Teal")                                                                    \
  S(dxSBAR_COLOR_STR_7, "Gray")                                                                    \
  S(dxSBAR_COLOR_STR_8, "Silver")                                                                  \
  S(dxSBAR_COLOR_STR_9, "Red")                                                                     \
  S(dxSBAR_COLOR_STR_10, "Lime")                                                                   \
  S(dxSBAR_COLOR_STR_11, "Yellow")                                                                 \
  S(dxSBAR_COLOR_STR_12, "Blue")                                                                   \
  S(dxSBAR_COLOR_STR_13, "Fuchsia")                                                                \
  S(dxSBAR_COLOR_STR_14, "Aqua")                                                                   \
  S(dxSBAR_COLOR_STR_15, "White")                                                                  \
  S(dxSBAR_COLORAUTOTEXT, "(automatic)")                                                           \
  S(dxSBAR_COLORCUSTOMTEXT, "(custom)")                                                            \
  S(dxSBAR_DATETODAY, "Today")                                                                     \
  S(dxSBAR_DATECLEAR, "Clear")                                                                     \
  S(dxSBAR_DATEDIALOGCAPTION, "Select the date")                                                   \
  S(dxSBAR_TREEVIEWDIALOGCAPTION, "Select item")                                                   \
  S(dxSBAR_IMAGEDIALOGCAPTION, "Select item")                                                      \
  S(dxSBAR_IMAGEINDEX, "Image index")                                                              \
  S(dxSBAR_IMAGETEXT, "Text")                                                                      \
  S(dxSBAR_PLACEFORCONTROL, "The place for the ")                                                  \
  S(dxSBAR_CANTASSIGNCONTROL,                                                                      \
    "You cannot assign the same control to more than one TdxBarControlContainerItem")              \
  S(dxSBAR_CXEDITVALUEDIALOGCAPTION, "Enter value")                                                \
  S(dxSBAR_WANTTORESETTOOLBAR,                                                                     \
    "Are you sure you want to reset the changes made to the '%s' toolbar?")                        \
  S(dxSBAR_WANTTORESETUSAGEDATA,                                                                   \
    "This will delete the record of the commands you've used in this application and restore the " \
    "default set of visible commands to the menus and toolbars. It will not undo any explicit "    \
    "customizations.   Are you sure you want to proceed?")                                         \
  S(dxSBAR_BARMANAGERMORETHANONE, "A control should contain only a single TdxBarManager")          \
  S(dxSBAR_BARMANAGERBADOWNER, "TdxBarManager should have TWinControl as its Owner")               \
  S(dxSBAR_NOBARMANAGERS, "There are no TdxBarManagers available")                                 \
  S(dxSBAR_WANTTODELETETOOLBAR, "Are you sure you want to delete the '%s' toolbar?")               \
  S(dxSBAR_WANTTODELETETOOLBARS, "Are you sure you want to delete selected toolbars?")             \
  S(dxSBAR_WANTTODELETECATEGORY, "Are you sure you want to delete the '%s' category?")             \
  S(dxSBAR_WANTTOCLEARCOMMANDS,                                                                    \
    "Are you sure you want to delete all commands in the '%s' category?")                          \
  S(dxSBAR_RECURSIVEMENUS, "You cannot create recursive menus")                                    \
  S(dxSBAR_COMMANDNAMECANNOTBEBLANK, "A command name cannot be blank. Please enter a name.")       \
  S(dxSBAR_TOOLBAREXISTS, "A toolbar named '%s' already exists. Type another name.")               \
  S(dxSBAR_RECURSIVEGROUPS, "You cannot create recursive groups")                                  \
  S(dxSBAR_WANTTODELETECOMPLEXITEM,                                                                \
    "One of the selected objects is an item which has several links. Are you sure you want to "    \
    "delete these links?")                                                                         \
  S(dxSBAR_CANTPLACEQUICKACCESSGROUPBUTTON,                                                        \
    "You can place TdxRibbonQuickAccessGroupButton only on TdxRibbonQuickAccessToolbar")           \
  S(dxSBAR_QUICKACCESSGROUPBUTTONTOOLBARNOTDOCKEDINRIBBON,                                         \
    "Quick Access Group Button's Toolbar is not docked in the Ribbon")                             \
  S(dxSBAR_QUICKACCESSALREADYHASGROUPBUTTON,                                                       \
    "The Quick Access Toolbar already contains GroupButton with the same toolbar")                 \
  S(dxSBAR_CANTPLACESEPARATOR, "A separator item cannot be placed on the specified toolbar")       \
  S(dxSBAR_CANTPLACERIBBONGALLERY, "You can place TdxRibbonGalleryItem only on the Ribbon")        \
  S(dxSBAR_CANTMERGEBARMANAGER, "You cannot merge with the specified bar manager")                 \
  S(dxSBAR_CANTMERGETOOLBAR, "You cannot merge with the specified toolbar")                        \
  S(dxSBAR_CANTMERGEWITHMERGEDTOOLBAR,                                                             \
    "You cannot merge a toolbar with a toolbar that is already merged")                            \
  S(dxSBAR_CANTUNMERGETOOLBAR, "You cannot unmerge the specified toolbar")                         \
  S(dxSBAR_ONEOFTOOLBARSALREADYMERGED,                                                             \
    "One of the toolbars of the specified bar manager is already merged")                          \
  S(dxSBAR_ONEOFTOOLBARSHASMERGEDTOOLBARS,                                                         \
    "One of the toolbars of the specified bar manager has merged toolbars")                        \
  S(dxSBAR_TOOLBARHASMERGEDTOOLBARS, "The '%s' toolbar has merged toolbars")                       \
  S(dxSBAR_TOOLBARSALREADYMERGED, "The '%s' toolbar is already merged with the '%s' toolbar")      \
  S(dxSBAR_TOOLBARSARENOTMERGED, "The '%s' toolbar is not merged with the '%s' toolbar")           \
  S(dxSBAR_DEFAULTCATEGORYNAME, "Default")                                                         \
  S(dxSBAR_NEWBUTTONCAPTION, "New Button")                                                         \
  S(dxSBAR_NEWITEMCAPTION, "New Item")                                                             \
  S(dxSBAR_NEWRIBBONGALLERYITEMCAPTION, "New Gallery")                                             \
  S(dxSBAR_NEWSEPARATORCAPTION, "New Separator")                                                   \
  S(dxSBAR_NEWSUBITEMCAPTION, "New SubItem")                                                       \
  S(dxSBAR_CP_ADDSUBITEM, "Add &SubItem")                                                          \
  S(dxSBAR_CP_ADDBUTTON, "Add &Button")                                                            \
  S(dxSBAR_CP_ADDLARGEBUTTON, "Add L&argeButton")                                                  \
  S(dxSBAR_CP_ADDSEPARATOR, "Add &Separator")                                                      \
  S(dxSBAR_CP_ADDDXITEM, "Add &Item")                                                              \
  S(dxSBAR_CP_ADDCXITEM, "Add &EditItem")                                                          \
  S(dxSBAR_CP_ADDGROUPBUTTON, "Add Gro&upButton")                                                  \
  S(dxSBAR_CP_DELETEITEM, "Delete Item")                                                           \
  S(dxSBAR_CP_DELETELINK, "Delete Link")                                                           \
  S(dxSBAR_CP_RESET, "&Reset")                                                                     \
  S(dxSBAR_CP_DELETE, "&Delete")                                                                   \
  S(dxSBAR_CP_NAME, "&Name:")                                                                      \
  S(dxSBAR_CP_CAPTION, "&Caption:")                                                                \
  S(dxSBAR_CP_BUTTONPAINTSTYLEMENU, "Button &PaintStyle")                                          \
  S(dxSBAR_CP_DEFAULTSTYLE, "Defa&ult style")                                                      \
  S(dxSBAR_CP_TEXTONLYALWAYS, "&Text Only (Always)")                                               \
  S(dxSBAR_CP_TEXTONLYINMENUS, "Text &Only (in Menus)")                                            \
  S(dxSBAR_CP_IMAGEANDTEXT, "Image &and Text")                                                     \
  S(dxSBAR_CP_BEGINAGROUP, "Begin a &Group")                                                       \
  S(dxSBAR_CP_VISIBLE, "&Visible")                                                                 \
  S(dxSBAR_CP_MOSTRECENTLYUSED, "&Most recently used")                                             \
  S(dxSBAR_CP_DISTRIBUTED, "Dis&tributed")                                                         \
  S(dxSBAR_CP_POSITIONMENU, "&Position")                                                           \
  S(dxSBAR_CP_VIEWLEVELSMENU, "View&Levels")                                                       \
  S(dxSBAR_CP_ALLVIEWLEVELS, "All")                                                                \
  S(dxSBAR_CP_SINGLEVIEWLEVELITEMSUFFIX, " ONLY")                                                  \
  S(dxSBAR_CP_BUTTONGROUPMENU, "ButtonG&roup")                                                     \
  S(dxSBAR_CP_BUTTONGROUP, "Group")                                                                \
  S(dxSBAR_CP_BUTTONUNGROUP, "Ungroup")                                                            \
  S(dxSBAR_ADDEX, "Add...")                                                                        \
  S(dxSBAR_RENAMEEX, "Rename...")                                                                  \
  S(dxSBAR_DELETE, "Delete")                                                                       \
  S(dxSBAR_CLEAR, "Clear")                                                                         \
  S(dxSBAR_VISIBLE, "Visible")                                                                     \
  S(dxSBAR_OK, "OK")                                                                               \
  S(dxSBAR_CANCEL, "Cancel")                                                                       \
  S(dxSBAR_SUBMENUEDITOR, "SubMenu Editor...")                                                     \
  S(dxSBAR_SUBMENUEDITORCAPTION, "Bar SubMenu Editor")                                             \
  S(dxSBAR_INSERTEX, "Insert...")                                                                  \
  S(dxSBAR_MOVEUP, "Move Up")                                                                      \
  S(dxSBAR_MOVEDOWN, "Move Down")                                                                  \
  S(dxSBAR_POPUPMENUEDITOR, "PopupMenu Editor...")                                                 \
  S(dxSBAR_TABSHEET1, " Toolbars ")                                                                \
  S(dxSBAR_TABSHEET2, " Commands ")                                                                \
  S(dxSBAR_TABSHEET3, " Options ")                                                                 \
  S(dxSBAR_TOOLBARS, "Toolb&ars:")                                                                 \
  S(dxSBAR_TNEW, "&New...")                                                                        \
  S(dxSBAR_TRENAME, "R&ename...")                                                                  \
  S(dxSBAR_TDELETE, "&Delete")                                                                     \
  S(dxSBAR_TRESET, "&Reset...")                                                                    \
  S(dxSBAR_CLOSE, "Close")                                                                         \
  S(dxSBAR_CAPTION, "Customize")                                                                   \
  S(dxSBAR_CATEGORIES, "Cate&gories:")                                                             \
  S(dxSBAR_COMMANDS, "Comman&ds:")                                                                 \
  S(dxSBAR_DESCRIPTION, "Description  ")                                                           \
  S(dxSBAR_MDIMINIMIZE, "Minimize Window")                                                         \
  S(dxSBAR_MDIRESTORE, "Restore Window")                                                           \
  S(dxSBAR_MDICLOSE, "Close Window")                                                               \
  S(dxSBAR_CUSTOMIZE, "&Customize...")                                                             \
  S(dxSBAR_ADDREMOVEBUTTONS, "&Add or Remove Buttons")                                             \
  S(dxSBAR_MOREBUTTONS, "More Buttons")                                                            \
  S(dxSBAR_RESETTOOLBAR, "&Reset Toolbar")                                                         \
  S(dxSBAR_EXPAND, "Expand (Ctrl-Down)")                                                           \
  S(dxSBAR_DRAGTOMAKEMENUFLOAT, "Drag to make this menu float")                                    \
  S(dxSBAR_MORECOMMANDS, "&More Commands...")                                                      \
  S(dxSBAR_SHOWBELOWRIBBON, "&Show Quick Access Toolbar Below the Ribbon")                         \
  S(dxSBAR_SHOWABOVERIBBON, "&Show Quick Access Toolbar Above the Ribbon")                         \
  S(dxSBAR_MINIMIZERIBBON, "Mi&nimize the Ribbon")                                                 \
  S(dxSBAR_ADDTOQAT, "&Add to Quick Access Toolbar")                                               \
  S(dxSBAR_ADDTOQATITEMNAME, "&Add %s to Quick Access Toolbar")                                    \
  S(dxSBAR_REMOVEFROMQAT, "&Remove from Quick Access Toolbar")                                     \
  S(dxSBAR_CUSTOMIZEQAT, "Customize Quick Access Toolbar")                                         \
  S(dxSBAR_ADDGALLERYNAME, "Gallery")                                                              \
  S(dxSBAR_SHOWALLGALLERYGROUPS, "Show all groups")                                                \
  S(dxSBAR_HIDEALLGALLERYGROUPS, "Hide all groups")                                                \
  S(dxSBAR_CLEARGALLERYFILTER, "Clear filter")                                                     \
  S(dxSBAR_GALLERYEMPTYFILTERCAPTION, "<empty>")                                                   \
  S(dxSBAR_TOOLBARNEWNAME, "Custom ")                                                              \
  S(dxSBAR_CATEGORYADD, "Add Category")                                                            \
  S(dxSBAR_CATEGORYINSERT, "Insert Category")                                                      \
  S(dxSBAR_CATEGORYRENAME, "Rename Category")                                                      \
  S(dxSBAR_TOOLBARADD, "Add Toolbar")                                                              \
  S(dxSBAR_TOOLBARRENAME, "Rename Toolbar")                                                        \
  S(dxSBAR_CATEGORYNAME, "&Category name:")                                                        \
  S(dxSBAR_TOOLBARNAME, "&Toolbar name:")                                                          \
  S(dxSBAR_CUSTOMIZINGFORM, "Customization Form...")                                               \
  S(dxSBAR_MODIFY, "... modify")                                                                   \
  S(dxSBAR_PERSMENUSANDTOOLBARS, "Personalized Menus and Toolbars  ")                              \
  S(dxSBAR_MENUSSHOWRECENTITEMS, "Me&nus show recently used commands first")                       \
  S(dxSBAR_SHOWFULLMENUSAFTERDELAY, "Show f&ull menus after a short delay")                        \
  S(dxSBAR_RESETUSAGEDATA, "&Reset my usage data")                                                 \
  S(dxSBAR_OTHEROPTIONS, "Other  ")                                                                \
  S(dxSBAR_LARGEICONS, "&Large icons")                                                             \
  S(dxSBAR_HINTOPT1, "Show Tool&Tips on toolbars")                                                 \
  S(dxSBAR_HINTOPT2, "Show s&hortcut keys in ToolTips")                                            \
  S(dxSBAR_MENUANIMATIONS, "&Menu animations:")                                                    \
  S(dxSBAR_MENUANIM1, "(None)")                                                                    \
  S(dxSBAR_MENUANIM2, "Random")                                                                    \
  S(dxSBAR_MENUANIM3, "Unfold")                                                                    \
  S(dxSBAR_MENUANIM4, "Slide")                                                                     \
  S(dxSBAR_MENUANIM5, "Fade")                                                                      \
  S(dxSBAR_CANTFINDBARMANAGERFORSTATUSBAR, "A bar manager cannot be found for the status bar")     \
  S(dxSBAR_BUTTONDEFAULTACTIONDESCRIPTION, "Press")                                                \
  S(SBlob, "(Blob)")                                                                               \
  S(dxSBAR_GDIPLUSNEEDED, "%s requires the Microsoft GDI+ library to be installed")                \
  S(dxSBAR_RIBBONMORETHANONE, "There should be only one %s instance on the form")                  \
  S(dxSBAR_RIBBONBADOWNER, "%s should have TCustomForm as its Owner")                              \
  S(dxSBAR_RIBBONBADPARENT, "%s should have TCustomForm as its Parent")                            \
  S(dxSBAR_RIBBONADDTAB, "Add Tab")                                                                \
  S(dxSBAR_RIBBONDELETETAB, "Delete Tab")                                                          \
  S(dxSBAR_RIBBONADDEMPTYGROUP, "Add Empty Group")                                                 \
  S(dxSBAR_RIBBONADDGROUPWITHTOOLBAR, "Add Group With Toolbar")                                    \
  S(dxSBAR_RIBBONDELETEGROUP, "Delete Group")                                                      \
  S(dxSBAR_ACCESSIBILITY_RIBBONNAME, "Ribbon")                                                     \
  S(dxSBAR_ACCESSIBILITY_RIBBONTABCOLLECTIONNAME, "Ribbon Tabs")

BAR_STRINGS(RESOURCE_STRING)
