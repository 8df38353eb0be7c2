import { plainText } from "./characters";
import type { RichBlock } from "./lineBlocks";
import { richText } from "./richText";

/** An answer as it is read aloud, copied, shared and reported: a line for each block. */
export function spokenText(text: string): string {
  return spokenBlocks(richText(text));
}

export function spokenBlocks(blocks: readonly RichBlock[]): string {
  const lines = blocks.map((block) => {
    if ("text" in block) return block.text;
    return (block.marker ? `${block.marker}. ` : "") + block.spans.map((span) => span.text).join("");
  });
  return plainText(lines.join("\n"));
}
