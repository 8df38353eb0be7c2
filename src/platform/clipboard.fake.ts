export const clipboard: { text: string | null; refuses: boolean } = { text: null, refuses: false };

export async function copyText(text: string): Promise<boolean> {
  if (!clipboard.refuses) clipboard.text = text;
  return !clipboard.refuses;
}

export async function readCopiedText(): Promise<string | null> {
  return clipboard.refuses ? null : clipboard.text;
}
