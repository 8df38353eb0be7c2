import { files } from "@/platform/files";

/** A picker may hand out the user's own file in place of a copy: that one stays. */
export async function removeCachedCopy(uri: string): Promise<void> {
  if (uri.startsWith(`${files.uri("cache")}/`)) await files.remove(uri).catch(() => undefined);
}
