#include "CoreRoutines.h"

int CharsetToCodePage(int charset) {
  constexpr struct {
    int charset;
    int codePage;
  } table[] = {{128, 932},  {129, 949},  {130, 949},  {134, 936},  {136, 950},
               {161, 1253}, {162, 1254}, {177, 1255}, {178, 1256}, {186, 1257},
               {204, 1251}, {222, 874},  {238, 1250}};
  for (const auto& entry : table)
    if (entry.charset == charset) return entry.codePage;
  return 0;
}
