import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { extname, join } from "node:path";
import { file, refuse } from "../reply";
import type { StandIn } from "../standIn";

const FOLDER = "/wp-content/uploads/";

const TYPES: Record<string, string> = {
  ".jpg": "image/jpeg",
  ".png": "image/png",
  ".webp": "image/webp",
  ".m4a": "audio/mp4",
  ".mp3": "audio/mpeg",
  ".ogg": "audio/ogg",
  ".opus": "audio/ogg",
  ".wav": "audio/wav",
  ".mp4": "video/mp4",
  ".json": "application/json",
};

export interface Upload {
  url: string;
  bytes: number;
  sha256: string;
}

/** The content server's folder of files, which other services fill. */
export default function uploads(server: StandIn) {
  const files = new Map<string, Buffer>();

  server.on(`GET ${FOLDER}*`, ({ path }) => {
    const bytes = files.get(path.slice(FOLDER.length));
    return bytes ? file(bytes, TYPES[extname(path)] ?? "application/octet-stream") : refuse(404, "not_found");
  });

  return {
    /** Puts a file under a path like "sounds/rain.m4a", in the place of any that is there. */
    add(path: string, bytes: Buffer): Upload {
      files.set(path, bytes);
      return { url: server.origin + FOLDER + path, bytes: bytes.length, sha256: sha256(bytes) };
    },
    remove: (path: string) => void files.delete(path),
  };
}

export function sha256(bytes: Buffer | string): string {
  return createHash("sha256").update(bytes).digest("hex");
}

/** A file by its path from the repository's root. */
export function readProjectFile(path: string): Buffer {
  return readFileSync(join(__dirname, "../../..", path));
}
