/*
 * Writes a prepared reply to a Node response, first cutting it to the byte range that the request
 * asks for and adding cross-origin headers. A buffer with no interruption goes out in one call.
 * Otherwise the body goes piece by piece, a buffer in two halves, and the interruption runs once,
 * after the first piece.
 */
import type { IncomingMessage, ServerResponse } from "node:http";
import { Reply } from "./reply";

/** Awaited when half of the body, or the first piece of a stream, has gone out. A rejection breaks off. */
export type Interruption = () => Promise<void>;

export async function sendReply(
  request: IncomingMessage,
  response: ServerResponse,
  whole: Reply,
  interrupt?: Interruption,
): Promise<void> {
  const { status, headers, body } = askedPart(whole, request.headers.range);
  const isWhole = Buffer.isBuffer(body);
  response.writeHead(status, {
    ...crossOriginHeaders(request),
    ...headers,
    ...(isWhole && { "content-length": body.length }),
  });
  if (isWhole && !interrupt) return void response.end(body);

  response.flushHeaders();
  const pieces = isWhole ? [body.subarray(0, body.length >> 1), body.subarray(body.length >> 1)] : body;
  try {
    for await (const piece of pieces) {
      if (response.destroyed) return;
      // Waits for the write callback, so that the piece has been handed on before the interruption
      // may stall or break off.
      await new Promise((sent) => response.write(piece, sent));
      await interrupt?.();
      interrupt = undefined;
    }
    response.end();
  } catch {
    // Destroying instead of ending makes the client see a broken transfer, not a short but
    // complete body.
    response.destroy();
  }
}

/** A preflight is allowed whatever it asks for. */
function crossOriginHeaders({ headers }: IncomingMessage) {
  const method = headers["access-control-request-method"];
  return {
    "access-control-allow-origin": "*",
    "access-control-expose-headers": "*",
    ...(method && {
      "access-control-allow-methods": method,
      "access-control-allow-headers": headers["access-control-request-headers"] ?? "",
    }),
  };
}

function askedPart(reply: Reply, range = ""): Reply {
  const { headers, body } = reply;
  const [asked, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  if (!asked || !headers["accept-ranges"] || !Buffer.isBuffer(body)) return reply;
  // Of 1000 bytes, "bytes=200-299" gives 200 to 299, "bytes=-100" gives 900 to 999, and
  // "bytes=1000-" starts past the end, hence 416.
  const start = from ? Number(from) : Math.max(0, body.length - Number(to));
  const end = from && to ? Math.min(Number(to), body.length - 1) : body.length - 1;
  if (start > end) return new Reply(416, { "content-range": `bytes */${body.length}` }, Buffer.alloc(0));
  const part = { "content-range": `bytes ${start}-${end}/${body.length}` };
  return new Reply(206, { ...headers, ...part }, body.subarray(start, end + 1));
}
