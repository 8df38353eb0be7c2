import { westernDigits } from "@/core/texts/westernDigits";
import { CODE_FENCE, displayCloser, lineBlocks, type RichBlock, textBlock } from "./lineBlocks";
import { readableMath } from "./readableMath";

/** A blank line, or a rule. */
export const GAP = /^(?:-{3,}|\*{3,}|_{3,})?$/;

interface Fence {
  closer: string;
  lines: string[];
  gapBefore: boolean;
}

/** An answer as blocks to draw. Any text reads, also one that is cut off in the middle of its markup. */
export function richText(text: string, readLine = lineBlocks): RichBlock[] {
  const blocks: RichBlock[] = [];
  let gapBefore = false;
  let fence: Fence | null = null;
  for (const raw of westernDigits(text).replaceAll("\r", "").split("\n")) {
    const line = raw.trim();
    if (fence) {
      if (!closesWith(fence, raw)) continue;
      blocks.push(...fenceBlock(fence));
      fence = null;
    } else if (GAP.test(line)) {
      gapBefore = blocks.length > 0;
    } else {
      fence = openFence(line, gapBefore);
      if (!fence) blocks.push(...readLine(line, gapBefore));
      gapBefore = false;
    }
  }
  return fence ? [...blocks, ...fenceBlock(fence)] : blocks;
}

/**
 * `richText` for one answer that keeps growing. A line is read once, and its blocks come back as
 * the same objects, so a step costs and redraws only what it added.
 */
export function createRichTextReader(): (text: string) => RichBlock[] {
  let known = new Map<string, RichBlock[]>();
  return (text) => {
    const earlier = known;
    known = new Map();
    return richText(text, (line, gapBefore) => {
      const key = Number(gapBefore) + line;
      const blocks = earlier.get(key) ?? lineBlocks(line, gapBefore);
      known.set(key, blocks);
      return blocks;
    });
  };
}

/** A line that closes what it opens is read by itself. */
function openFence(line: string, gapBefore: boolean): Fence | null {
  if (line.startsWith(CODE_FENCE)) {
    return line.slice(3).endsWith(CODE_FENCE) ? null : { closer: CODE_FENCE, lines: [], gapBefore };
  }
  const closer = displayCloser(line);
  return closer && !line.includes(closer, 2) ? { closer, lines: [line.slice(2)], gapBefore } : null;
}

/** Takes the line into the fence, and tells whether it was the last. */
function closesWith({ closer, lines }: Fence, raw: string): boolean {
  const line = raw.trim();
  if (closer === CODE_FENCE) {
    if (line !== closer) lines.push(raw);
    return line === closer;
  }
  const isLast = line.endsWith(closer);
  lines.push(isLast ? line.slice(0, -closer.length) : line);
  return isLast;
}

function fenceBlock({ closer, lines, gapBefore }: Fence): RichBlock[] {
  if (closer !== CODE_FENCE) {
    return textBlock(
      "formula",
      lines.filter(Boolean).map(readableMath).filter(Boolean).join("\n"),
      gapBefore,
    );
  }
  const code = lines.slice(lines.findIndex(Boolean), lines.findLastIndex(Boolean) + 1);
  return textBlock("code", code.join("\n"), gapBefore);
}
