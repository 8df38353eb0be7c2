import type { CommandDeclaration } from "@/chat/declarations/commandDeclaration";
import { demand } from "./planRefusal";
import { isGiven, type ActionArgs, type ArgumentName } from "./wylaAction";

/** Holds the arguments to what the service was told of them. A blank optional text clears a field. */
export function checkDeclaredArguments(
  declaration: Pick<CommandDeclaration, "args">,
  args: ActionArgs,
): void {
  for (const [name, declared] of Object.entries(declaration.args)) {
    const { required, options, min = -Infinity, max = Infinity } = declared;
    const value = args[name as ArgumentName];
    if (!isGiven(value)) {
      demand(!required, "missing_argument");
      continue;
    }
    if (options)
      demand(
        [value].flat().every((one) => Object.hasOwn(options, String(one))),
        "invalid_option",
      );
    if (typeof value === "number") demand(value >= min && value <= max, "invalid_range");
  }
}
