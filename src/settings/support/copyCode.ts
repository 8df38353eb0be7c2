import { copyText } from "@/platform/clipboard";

/** Copies a code exactly as it is; a missing or blank one leaves the clipboard alone and answers false. */
export async function copyCode(code: string | null): Promise<boolean> {
  return code?.trim() ? copyText(code) : false;
}
