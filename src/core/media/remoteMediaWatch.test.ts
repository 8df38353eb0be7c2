import type { LocalRemoteMedia, RemoteMediaDownloadHandle } from "./remoteMedia";
import * as remoteMedia from "./remoteMedia";
import type { RemoteMediaCatalog } from "./remoteMediaCatalog";
import { createRemoteMediaWatch, type RemoteMediaState } from "./remoteMediaWatch";

jest.mock("./remoteMedia");
const media = jest.mocked(remoteMedia);

const settled = () => new Promise((resolve) => setTimeout(resolve, 0));
const item = { url: "https://content.example/a.json", bytes: 10, sha256: "", version: 2 };
const stored = (version: number): LocalRemoteMedia => ({ uri: `file:///v${version}`, version, bytes: 8 });

/** A download that the test brings to its end. */
function createHandle() {
  const end = {} as { succeed: (media: LocalRemoteMedia) => void; fail: (error: Error) => void };
  const handle: RemoteMediaDownloadHandle = {
    progress: 0,
    listeners: new Set(),
    promise: new Promise((resolve, reject) => Object.assign(end, { succeed: resolve, fail: reject })),
  };
  return { handle, ...end };
}

interface Device {
  known?: RemoteMediaCatalog;
  local?: LocalRemoteMedia;
  running?: RemoteMediaDownloadHandle;
}

async function watch({ known, local, running }: Device) {
  media.knownRemoteMediaCatalog.mockReturnValue(known ?? null);
  media.readLocalRemoteMedia.mockResolvedValue(local ?? null);
  media.remoteMediaDownload.mockReturnValue(running ?? null);
  const { state, start } = createRemoteMediaWatch("prayerCities");
  const stop = start();
  await settled();
  return { state, stop };
}

beforeEach(() => {
  jest.resetAllMocks();
  media.fetchRemoteMediaCatalog.mockResolvedValue({ prayerCities: item });
  media.onRemoteMediaRemoved.mockReturnValue(() => undefined);
  media.onRemoteMediaStored.mockReturnValue(() => undefined);
});

test.each<[string, Device, RemoteMediaState["offer"]]>([
  ["nothing stored", {}, { bytes: 10, update: false }],
  ["the same version stored", { known: { prayerCities: item }, local: stored(2) }, null],
  ["an older one stored", { known: { prayerCities: item }, local: stored(1) }, { bytes: 10, update: true }],
  ["an older one stored, and the catalogue only just come", { local: stored(1) }, null],
])("with %s it offers %j", async (_case, device, offer) => {
  const { state } = await watch(device);
  expect(state.get()).toMatchObject({ checked: true, offer, uri: device.local?.uri ?? null });
});

test("follows a download to its end, and can try again after a failure", async () => {
  const { state } = await watch({});
  const first = createHandle();
  media.downloadRemoteMedia.mockReturnValue(first.handle);
  state.get().download();
  state.get().download();
  await settled();
  expect(media.downloadRemoteMedia).toHaveBeenCalledTimes(1);
  first.handle.listeners.forEach((listener) => listener(0.5));
  expect(state.get()).toMatchObject({ downloading: true, progress: 0.5 });
  first.fail(new Error("offline"));
  await settled();
  expect(state.get()).toMatchObject({ downloading: false, failed: true, progress: 0 });

  // The server has replaced the file meanwhile.
  const newer = { ...item, version: 3 };
  media.fetchRemoteMediaCatalog.mockResolvedValue({ prayerCities: newer });
  const second = createHandle();
  media.downloadRemoteMedia.mockReturnValue(second.handle);
  state.get().download();
  await settled();
  expect(media.downloadRemoteMedia).toHaveBeenLastCalledWith("prayerCities", newer);
  second.succeed(stored(3));
  await settled();
  expect(state.get()).toMatchObject({ downloading: false, failed: false, uri: "file:///v3", offer: null });
  expect(second.handle.listeners.size).toBe(0);
});

test("follows a download that another screen has begun, until this one goes away", async () => {
  const { handle, succeed } = createHandle();
  const { state, stop } = await watch({ running: Object.assign(handle, { progress: 0.3 }) });
  expect(state.get()).toMatchObject({ downloading: true, progress: 0.3 });
  stop();
  succeed(stored(2));
  await settled();
  expect(state.get().uri).toBeNull();
});

test("tells when nothing is stored and the server can't be asked", async () => {
  media.fetchRemoteMediaCatalog.mockRejectedValue(new Error("offline"));
  const { state } = await watch({});
  expect(state.get()).toMatchObject({ unavailable: true, offer: null });
  state.get().download();
  await settled();
  expect(state.get()).toMatchObject({ failed: true, downloading: false });
});

test("follows a download that was begun elsewhere later, and takes up what another has stored", async () => {
  const asking = await watch({});
  const { handle } = createHandle();
  media.remoteMediaDownload.mockReturnValue({ ...handle, progress: 0.4 });
  asking.state.get().download();
  expect(asking.state.get()).toMatchObject({ downloading: true, progress: 0.4 });
  expect(media.downloadRemoteMedia).not.toHaveBeenCalled();

  const { state } = await watch({});
  const announce = media.onRemoteMediaStored.mock.lastCall![0];
  announce("quickFilmAnxious", stored(1));
  expect(state.get().uri).toBeNull();
  announce("prayerCities", stored(2));
  expect(state.get()).toMatchObject({ uri: "file:///v2", offer: null });
});
