export type ReplyHeaders = Record<string, string>;

/** What a route gives when "200 with JSON" is not the whole answer. */
export class Reply {
  constructor(
    readonly status: number,
    readonly headers: ReplyHeaders,
    readonly body: Buffer | AsyncIterable<string | Buffer>,
  ) {}
}

export function json(value: unknown, status = 200, headers: ReplyHeaders = {}): Reply {
  const type = { "content-type": "application/json; charset=utf-8" };
  return new Reply(status, { ...type, ...headers }, Buffer.from(JSON.stringify(value)));
}

export function empty(status = 204, headers: ReplyHeaders = {}): Reply {
  return new Reply(status, headers, Buffer.alloc(0));
}

/** A refusal as both servers word it. */
export function refuse(status: number, code: string, more: object = {}): Reply {
  return json({ code, ...more }, status);
}

/** Served in parts when those are asked for. */
export function file(bytes: Buffer, type: string, headers: ReplyHeaders = {}): Reply {
  return new Reply(200, { "content-type": type, "accept-ranges": "bytes", ...headers }, bytes);
}

/** Each piece is sent as it comes. When the source throws, the connection breaks off. */
export function stream(pieces: AsyncIterable<string | Buffer>, type = "application/x-ndjson"): Reply {
  return new Reply(200, { "content-type": type }, pieces);
}
