const { FileSystemDownloadTask } = jest.requireActual(
  "../../../node_modules/expo-file-system/mocks/FileSystem",
);

interface Task {
  emit(name: "progress", progress: { bytesWritten: number; totalBytes: number }): void;
}

/** The package's own double writes no file. With this one a download arrives, in one piece, as on Android. */
export function connectDownloads(): void {
  FileSystemDownloadTask.prototype.start = async function (
    this: Task,
    address: string,
    to: { uri: string; write(bytes: Uint8Array): void },
  ) {
    const response = await fetch(address);
    if (!response.ok) throw new Error(`Unable to download a file: HTTP ${response.status}`);
    const bytes = Uint8Array.from(new Uint8Array(await response.arrayBuffer()));
    to.write(bytes);
    this.emit("progress", { bytesWritten: bytes.length, totalBytes: bytes.length });
    return to.uri;
  };
}
