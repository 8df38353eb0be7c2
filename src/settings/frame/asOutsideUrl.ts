import { asUrl } from "@/core/parse";

/**
 * A link that a server sent for the user to open. Whatever could make the system read another host
 * out of it than we do is refused: white space, backslashes, a user, a port.
 */
export function asOutsideUrl(value: unknown): URL | null {
  if (typeof value !== "string" || value.length > 2048 || /[\s\u0085\\]/.test(value)) return null;
  const url = asUrl(value);
  const isPlain = url?.protocol === "https:" && url.hostname && !url.username && !url.password && !url.port;
  return isPlain ? url : null;
}
