#include "TMetafile.h"

#include "PictureFiles.h"
#include "TStream.h"

void TMetafile::LoadFromStream(TStream* stream) {
  Bitmap()->SetImage(DecodePng(ReadRest(stream)));
}

void TMetafile::SaveToStream(TStream* stream) {
  const std::string bytes = EncodePng(Bitmap()->Image());
  stream->WriteBuffer(bytes.data(), std::ssize(bytes));
}
