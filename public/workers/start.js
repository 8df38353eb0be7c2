/**
 * Tells the page that its thread has started, which `index.html` waits for, and only then fetches the
 * databases' code. What is asked of them until it is there waits here.
 */
postMessage({ hasStarted: true });

// Compiled beside this thread, which reads the rest meanwhile.
self.sqliteCode = WebAssembly.compileStreaming(fetch("sqlite/sqlite3.wasm"));
self.sqliteCode.catch(() => undefined);

const early = [];
onmessage = (event) => early.push(event);
import("./database.js").then(() => early.forEach((event) => onmessage(event)), reportError);
