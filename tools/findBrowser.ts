import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "chrome"];

/** For playwright: the browser named in CHROMIUM, else one on PATH, else Chrome where its installer puts it. */
export function findBrowser(): { executablePath: string } | { channel: string } {
  if (process.env.CHROMIUM) return { executablePath: process.env.CHROMIUM };
  const folders: string[] = (process.env.PATH ?? "").split(delimiter);
  const found = folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find(isProgram);
  return found ? { executablePath: found } : { channel: "chrome" };
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
