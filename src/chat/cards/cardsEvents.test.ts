/*
 * Checks what the stored events look like after reading and writing, against a fake key-value
 * store: damaged parts are dropped on the way in, and old events and photos on the way out.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { CARDS_EVENTS_KEY, readCardsEvents, writeCardsEvents } from "./cardsEvents";

const event = { id: "cards:1", after: null, requestId: "r", count: 3, title: "" };

// A bad optional field is dropped and the event stays, while a bad required one costs the whole
// event. `after: undefined` vanishes in JSON, so the key is missing, which is not the same as the
// valid null.
test.each([
  [{ material: { kind: "video", videoId: "short" }, undone: 1, note: "" }, [event]],
  [{ material: { kind: "text", text: " " } }, [event]],
  [{ after: undefined }, []],
  [{ requestId: "" }, []],
  [{ count: 1.5 }, []],
])("a stored event with %j", async (fields, read) => {
  keyValueStore.entries.set(CARDS_EVENTS_KEY, JSON.stringify({ events: [{ ...event, ...fields }] }));
  expect(await readCardsEvents()).toEqual(read);
});

test("the last twelve are stored, without their photos", async () => {
  const material = { kind: "image", image: "data:image/jpeg;base64,AAAA" } as const;
  // Of the ids 0 to 14 the first three must go, which leaves 3 to 14.
  const events = Array.from({ length: 15 }, (_, place) => ({ ...event, id: `cards:${place}` }));
  await writeCardsEvents(events.map((plain) => ({ ...plain, material })));
  expect(JSON.parse(keyValueStore.entries.get(CARDS_EVENTS_KEY)!)).toEqual({ events: events.slice(3) });
});
