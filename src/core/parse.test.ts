/*
 * Checks that asServerAddress takes https for any host, but plain http only for this device
 * itself.
 */
import { asServerAddress } from "./parse";

test.each([
  ["https://content.example/a", true],
  ["http://localhost:8787/a", true],
  ["http://127.0.0.1:1/a", true],
  ["http://[::1]:8787/a", true],
  ["http://content.example/a", false],
  ["http://localhost.content.example/a", false],
  ["http://127.0.0.1.content.example/a", false],
  ["http://localhost@content.example/a", false],
  ["http://192.168.1.2/a", false],
  ["ftp://localhost/a", false],
  ["/a", false],
])("%s is a server's address: %s", (address, isAccepted) => {
  expect(asServerAddress(address)).toBe(isAccepted ? address : null);
});
