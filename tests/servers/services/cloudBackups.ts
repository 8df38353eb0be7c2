/*
 * Keeps a signed-in account's backup as text, with up to three recovery copies and its pictures by
 * hash, on the account record that the accounts service hands in. A client names the revision it
 * last saw, and a mismatch stops a write, a download or a restore before anything changes. A plain
 * PUT overwrites the current copy, while a replace first puts it among the recovery copies. Both
 * end in `store`, which the service also returns.
 */
import { createHash } from "node:crypto";
import { file, refuse } from "../reply";
import type { Received } from "../route";
import type { StandIn } from "../standIn";
import accounts, { type Account, describeBackup, type StoredBackup } from "./accounts";

interface CardWithImages {
  frontImage?: { id: string; pack?: boolean } | null;
  backImage?: { id: string; pack?: boolean } | null;
}

/** An account's backup, its recovery copies and its card pictures. `breakNext` stores a write and drops the answer. */
export default function cloudBackups(server: StandIn) {
  const { onSignedIn } = server.service(accounts);
  let lastRevision = 0;

  /** Also for a test that plays another device. */
  function store(own: Account, text: string) {
    const cards: CardWithImages[] = JSON.parse(text).payload.cards?.cards ?? [];
    const images = cards.flatMap((card) => [card.frontImage, card.backImage]);
    // Pictures from a pack are left out, and one that several cards share is listed once.
    const imageIds = [...new Set(images.flatMap((image) => (image && !image.pack ? [image.id] : [])))];
    // Revisions are times, but must grow even if the clock stands still: with the last at 1000 and
    // the clock at 1000, the next is 1001.
    lastRevision = Math.max(lastRevision + 1, server.now());
    own.current = { updatedAt: lastRevision, text, imageIds };
    return describeBackup(own, own.current);
  }

  function keepForRecovery(own: Account, ...copies: (StoredBackup | null)[]) {
    // Newest first, at most three. A copy already kept moves to the front instead of appearing
    // twice: restoring C from [A, B, C] while D is current leaves [D, C, A].
    own.recovery = [...new Set([...copies.filter((copy) => copy !== null), ...own.recovery])].slice(0, 3);
  }

  function refuseStale({ current }: Account, { headers }: Received) {
    // An account without a backup expects the word "none" as the base.
    const isFresh = headers["x-ostrel-backup-base"] === String(current?.updatedAt ?? "none");
    return isFresh ? null : refuse(409, "backup-conflict");
  }

  function write(own: Account, request: Received, isReplacing: boolean) {
    if (request.json?.format !== "ostrel-backup" || !request.json.payload)
      return refuse(400, "invalid-backup");
    // The old copy must be kept before `store` overwrites it. A plain write is refused if only
    // recovery copies exist.
    if (isReplacing) keepForRecovery(own, own.current);
    else if (!own.current && own.recovery.length > 0) return refuse(409, "backup-restore-required");
    return store(own, request.bytes.toString());
  }

  function send(backup: StoredBackup | null | undefined) {
    return backup ? file(Buffer.from(backup.text), "application/json") : refuse(404, "backup-not-found");
  }

  onSignedIn("GET /api/account/backup/status", (own) => ({
    version: 1,
    current: own.current && describeBackup(own, own.current),
    recovery: own.recovery.map((copy) => describeBackup(own, copy)),
  }));
  onSignedIn(
    "PUT /api/account/backup",
    (own, request) => refuseStale(own, request) ?? write(own, request, false),
  );
  onSignedIn(
    "POST /api/account/backup/replace",
    (own, request) => refuseStale(own, request) ?? write(own, request, true),
  );
  onSignedIn("GET /api/account/backup", (own, request) => refuseStale(own, request) ?? send(own.current));
  onSignedIn("POST /api/account/backup/recovery/:revision/restore", (own, request) => {
    const stale = refuseStale(own, request);
    const copy = own.recovery.find(({ updatedAt }) => String(updatedAt) === request.params.revision);
    // `own.current` stays as it is: restoring only sends the copy, and a later write makes it
    // current.
    if (copy && !stale) keepForRecovery(own, own.current, copy);
    return stale ?? send(copy);
  });

  onSignedIn("POST /api/account/images/missing", ({ images }, { json }) =>
    Array.isArray(json?.ids) && json.ids.length <= 100
      ? { ids: json.ids.filter((id: string) => !images.has(id)) }
      : refuse(400, "invalid-request"),
  );
  onSignedIn("PUT /api/account/images/:id", ({ images }, { params, bytes }) => {
    // A picture's id is the SHA-256 of its bytes, so the same id cannot come to mean another
    // picture.
    if (createHash("sha256").update(bytes).digest("hex") !== params.id) return refuse(400, "invalid-image");
    images.set(params.id, bytes);
    return { ok: true };
  });
  onSignedIn("GET /api/account/images/:id", ({ images }, { params }) => {
    const bytes = images.get(params.id!);
    return bytes ? file(bytes, "image/jpeg") : refuse(404, "image-not-found");
  });

  return { store };
}
