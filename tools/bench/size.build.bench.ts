/*
 * Adds up the sizes of the files under dist and prints them in megabytes, for the browser and for
 * Android. The folders are read as they stand, so both exports must be there beforehand; a missing
 * one ends the run with an error.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { print } from "./figures";

function filesOf(folder: string, ending = ""): Buffer[] {
  return readdirSync(join("dist", folder), { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && entry.name.endsWith(ending))
    .map((entry) => readFileSync(join(entry.parentPath, entry.name)));
}

function sum(files: readonly Buffer[]): string {
  const bytes = files.reduce((total, file) => total + file.length, 0);
  return `${(bytes / 1024 / 1024).toFixed(2)} MB`;
}

console.log("\nWhat is sent to a user");
const code = filesOf("web/_expo", ".js");
print("browser, code", sum(code));
// Each file is compressed by itself, so repetition between files saves nothing.
print("browser, code as it is sent (gzip)", sum(code.map((file) => gzipSync(file))));
print("browser, everything", sum(filesOf("web")));
print("Android, code (Hermes bytecode)", sum(filesOf("android/_expo", ".hbc")));
print("Android, everything", sum(filesOf("android")));
