// How this run of the app was entered. Lives as long as the process; a retry of the start keeps it.

let external = false;
let release: () => void;
const checked = new Promise<void>((resolve) => {
  release = resolve;
});

/** A notification or a link opened a screen. */
export function markExternalLaunch(): void {
  external = true;
}

export function isExternalLaunch(): boolean {
  return external;
}

/** The look at the notification that may have opened the app is over. */
export function markLaunchChecked(): void {
  release();
}

export function launchChecked(): Promise<void> {
  return checked;
}
