/** Tells sound and film by their first bytes from an error page that came with status 200. */
export function hasMediaSignature(bytes: Uint8Array): boolean {
  if (bytes.length < 12) return false;
  const has = (text: string, at = 0) =>
    [...text].every((letter, index) => bytes[at + index] === letter.charCodeAt(0));
  const isMpegFrame = bytes[0] === 0xff && (bytes[1]! & 0xe0) === 0xe0;
  const isWave = has("RIFF") && has("WAVE", 8);
  return has("ID3") || has("ftyp", 4) || isWave || has("OggS") || has("fLaC") || isMpegFrame;
}
