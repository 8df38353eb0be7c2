import { type Ref, useState } from "react";
import { TextInput, type TextInputProps } from "react-native";

type Props = TextInputProps & { ref?: Ref<TextInput> };

interface Typing {
  /** The owner's value as it was last seen. */
  given: string | undefined;
  /** What was typed and has not come back from the owner yet, oldest first. */
  unanswered: readonly string[];
}

/**
 * A controlled input that leaves the keyboard's unfinished word alone. Setting a text on the device
 * ends that word, and an owner who answers a keystroke late would set the text before it. So the
 * input shows what was typed until the owner has caught up or gives a text of their own.
 */
export function ImeSafeInput({ value, onChangeText, onBlur, ...rest }: Props) {
  const [typing, setTyping] = useState<Typing>({ given: value, unanswered: [] });
  if (value !== typing.given) {
    const answered = value === undefined ? -1 : typing.unanswered.indexOf(value);
    setTyping({ given: value, unanswered: answered < 0 ? [] : typing.unanswered.slice(answered + 1) });
  }
  return (
    <TextInput
      {...rest}
      value={value === undefined ? undefined : (typing.unanswered.at(-1) ?? value)}
      onChangeText={(text) => {
        setTyping((now) => ({ ...now, unanswered: [...now.unanswered, text] }));
        onChangeText?.(text);
      }}
      onBlur={(event) => {
        // What the owner has not taken by now, they have refused.
        setTyping((now) => ({ ...now, unanswered: [] }));
        onBlur?.(event);
      }}
    />
  );
}

/** `ImeSafeInput` as the `render` of the component set's text field. */
export function renderImeSafeInput(props: Props) {
  return <ImeSafeInput {...props} />;
}
