/** "unknown-value" is a word outside an enumeration, which a newer server may send; "shape" is all else. */
export type ContractFault = "shape" | "unknown-value";

export class RoomContractError extends Error {
  override readonly name = "RoomContractError";

  constructor(
    readonly path: string,
    readonly reason: ContractFault = "shape",
  ) {
    super(`Unexpected focus-rooms response at ${path}`);
  }
}
