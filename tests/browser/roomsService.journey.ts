import assert from "node:assert/strict";
import focusRooms from "../servers/services/focusRooms";
import { journey } from "./journey";
import { storedRecord } from "./storedRecord";

journey(
  "Someone who focuses alone keeps their place in the rollout and gets no identity",
  async ({ page, step, reload, servers }) => {
    const CONFIG = "GET /api/focus-rooms/config";
    async function storedAfterConfig(count: number) {
      await servers.waitFor(CONFIG, count);
      for (;;) {
        const record = JSON.parse((await storedRecord(page, "@ostrel/focus-rooms/v1")) ?? "{}");
        if (record.config) return record;
      }
    }
    await step("open", () => page.goto("/"));
    const { bucket } = await storedAfterConfig(1);
    assert.ok(Number.isInteger(bucket));
    await reload();
    assert.equal((await storedAfterConfig(2)).bucket, bucket);
    assert.deepEqual(servers.service(focusRooms).people(), []);
  },
);
