#include "PainterColors.h"

TColor PainterColors::NumberedColor(int number) {
  switch (number) {
    case 25:
    case 30:
    case 85:
    case 88:
    case 89:
      return clBtnShadow;
    case 31:
    case 61:
    case 62:
    case 70:
    case 74:
    case 77:
      return clBtnFace;
    case 38:
      return NumberedColor(25);
    case 40:
      return NumberedColor(45);
    case 41:
    case 43:
    case 63:
      return DefaultHeaderColor();
    case 44:
    case 64:
      return DefaultHeaderTextColor();
    case 45:
    case 76:
    case 80:
    case 81:
    case 82:
      return clBlack;
    case 49:
      return clRed;
    case 58:
    case 73:
      return clWindow;
    case 59:
    case 67:
      return clWindowText;
    case 65:
      return 0xD5FFFF;
    case 66:
      return DefaultSelectionTextColor();
    case 75:
    case 79:
    case 84:
      return clWhite;
    case 78:
      return clBtnText;
    case 83:
      return 0xCFCFCF;
    case 86:
      return clSkyBlue;
    case 87:
      return clNavy;
    case 156:
      return Office11Colors()[64];
    case 159:
      return NumberedColor(30);
    case 160:
      return NumberedColor(31);
    default:
      return clDefault;
  }
}
