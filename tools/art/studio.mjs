import { readFile } from "node:fs/promises";
// Opens a scene in headless Chromium and hands out its frames as raw pixels.
import { createServer } from "node:http";
import os from "node:os";
import path from "node:path";
import { chromium } from "playwright-core";
import { findBrowser } from "../findBrowser.ts";

// Painting takes minutes on every core; other work on the machine goes first.
os.setPriority(10);

const home = import.meta.dirname;
const nothing = { status: 404, body: "" };

async function answer(url) {
  if (url === "/") return { type: "text/html", body: '<!doctype html><link rel="icon" href="data:,">' };
  const file = path.join(home, path.normalize(url));
  if (!file.startsWith(home) || !file.endsWith(".mjs")) return nothing;
  return readFile(file).then(
    (body) => ({ type: "text/javascript", body }),
    () => nothing,
  );
}

export async function openStudio(name, scale = 1) {
  let deliver;
  // Frames come back over HTTP: a raw picture is too large for the browser's debugging channel.
  const server = createServer(async (request, response) => {
    if (request.method === "POST") {
      const parts = [];
      for await (const part of request) parts.push(part);
      response.end();
      deliver(Buffer.concat(parts));
      return;
    }
    const { status = 200, type = "text/plain", body } = await answer(request.url);
    response.writeHead(status, { "content-type": type }).end(body);
  });
  await new Promise((listening) => server.listen(0, "127.0.0.1", listening));

  const browser = await chromium.launch({
    ...findBrowser(),
    args: [
      "--use-gl=angle",
      "--use-angle=swiftshader",
      "--enable-unsafe-swiftshader",
      "--disable-gpu-watchdog",
      "--disable-background-networking",
    ],
  });
  const page = await browser.newPage();
  page.on("console", (message) => message.text().includes("GL Driver") || console.log(message.text()));
  await page.goto(`http://127.0.0.1:${server.address().port}/`);
  await page.evaluate(
    async ([scene, zoom]) => {
      const { openStage } = await import("/stage.mjs");
      const { default: chosen } = await import(`/scenes/${scene}.mjs`);
      globalThis.stage = openStage(chosen, zoom);
    },
    [name, scale],
  );

  return {
    /** One frame at a moment of the loop, 0 to 1, as raw RGBA rows from the bottom up. */
    async frame(moment, picture = {}) {
      const arrival = new Promise((resolve) => {
        deliver = resolve;
      });
      const drawn = await page.evaluate(
        ([at, wanted]) => globalThis.stage.send(at, wanted),
        [moment, picture],
      );
      return { pixels: await arrival, width: drawn[0], height: drawn[1] };
    },
    async close() {
      await browser.close();
      server.close();
    },
  };
}
