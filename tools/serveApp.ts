import { createReadStream, readFileSync, statSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize } from "node:path";
import testSettings from "./testSettings.json";

const TYPES: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".wasm": "application/wasm",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".webp": "image/webp",
  ".svg": "image/svg+xml",
  ".ico": "image/x-icon",
  ".ttf": "font/ttf",
  ".wav": "audio/wav",
  ".m4a": "audio/mp4",
  ".mp4": "video/mp4",
};

export interface AppServer {
  origin: string;
  close(): void;
}

interface ServeOptions {
  folder?: string;
  /** Where a build made with the test settings finds both servers. Without it, that build has no settings. */
  servers?: string;
}

/** The app built for browsers, on a free port; an address that is no file leads to the app itself. */
export async function serveApp(options: ServeOptions = {}): Promise<AppServer> {
  const { folder = process.env.OSTREL_WEB ?? "dist/web", servers } = options;
  if (!isFile(join(folder, "index.html")))
    throw new Error(`No built app in ${folder}; run "npm run build:web" first.`);
  // Filled in once: going through megabytes of code at each request would count as the app's own start.
  const scripts = new Map<string, Buffer>();
  const server = createServer((request, response) => {
    const path = pathOf(request.url);
    if (path === null) return void response.writeHead(400).end();
    const wanted = join(folder, path);
    const found = isFile(wanted);
    if (!found && extname(path)) return void response.writeHead(404).end();
    const file = found ? wanted : join(folder, "index.html");
    // As the web's hosts do: a name with a hash in it never stands for anything else.
    if (/^\/(_expo|assets)\//.test(path)) response.setHeader("cache-control", "max-age=31536000, immutable");
    // As the README asks it of every host.
    if (extname(file) === ".html") response.setHeader("cache-control", "no-store");
    if (extname(file) === ".js") {
      const code = scripts.get(file) ?? withServers(file, servers);
      scripts.set(file, code);
      return void response.writeHead(200, { "content-type": TYPES[".js"] }).end(code);
    }
    const { size } = statSync(file);
    const headers = {
      "content-type": TYPES[extname(file)] ?? "application/octet-stream",
      "accept-ranges": "bytes",
    };
    // Media elements ask for parts, and cannot seek without them.
    const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? "");
    const start = Number(range?.[1] ?? 0);
    const end = range?.[2] ? Math.min(Number(range[2]), size - 1) : size - 1;
    response.writeHead(range ? 206 : 200, {
      ...headers,
      "content-length": end - start + 1,
      ...(range && { "content-range": `bytes ${start}-${end}/${size}` }),
    });
    createReadStream(file, { start, end }).pipe(response);
  });
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  const { port } = server.address() as AddressInfo;
  return {
    origin: `http://localhost:${port}`,
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}

const { EXPO_PUBLIC_BACKEND_ORIGIN, EXPO_PUBLIC_CONTENT_ORIGIN, EXPO_PUBLIC_WEB_HOST } = testSettings;
const { EXPO_PUBLIC_STORE_LISTING_URL } = testSettings;
const SERVERS = [EXPO_PUBLIC_BACKEND_ORIGIN, EXPO_PUBLIC_CONTENT_ORIGIN];
const WRITTEN = new RegExp(
  `(${[...SERVERS, EXPO_PUBLIC_STORE_LISTING_URL, EXPO_PUBLIC_WEB_HOST].join("|")})`,
);

/** Each script, parted at the settings that are written into it. */
const parted = new Map<string, Buffer[]>();

/** The stand-in's port is known only now: so one build serves all runs. */
function withServers(file: string, origin = ""): Buffer {
  const parts =
    parted.get(file) ??
    readFileSync(file, "latin1")
      .split(WRITTEN)
      .map((part) => Buffer.from(part, "latin1"));
  parted.set(file, parts);
  const fill = (setting: Buffer) => {
    const isServer = SERVERS.includes(setting.toString());
    return isServer || !origin ? Buffer.from(origin) : setting;
  };
  return Buffer.concat(parts.map((part, index) => (index % 2 === 1 ? fill(part) : part)));
}

/** Null for an address that is none, such as "/%zz". */
function pathOf(url = "/"): string | null {
  try {
    const path = decodeURIComponent(new URL(url, "http://app").pathname);
    return path.includes("\0") ? null : normalize(path);
  } catch {
    return null;
  }
}

function isFile(path: string): boolean {
  return statSync(path, { throwIfNoEntry: false })?.isFile() ?? false;
}
