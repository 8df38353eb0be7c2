/*
 * Puts a dots button on a question that opens a menu with one entry, for reporting it. Whether the
 * menu is open is kept here; the report itself is the caller's.
 */
import { useState } from "react";
import { IconButton } from "react-native-paper";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { withTick } from "@/core/kit/withTick";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";

const texts = selfTestStrings.run;

export function QuestionMenu({ onReport }: { onReport: () => void }) {
  const [isOpen, setOpen] = useState(false);

  // Closes the menu first, so that it isn't left open over whatever the caller shows.
  function report() {
    setOpen(false);
    onReport();
  }

  return (
    <AnchoredMenu
      visible={isOpen}
      onDismiss={() => setOpen(false)}
      anchor={
        <IconButton
          icon="dots-horizontal"
          accessibilityLabel={texts.reportMore}
          onPress={withTick(() => setOpen(true))}
          style={layout.bare}
        />
      }
    >
      <AnchoredMenu.Item leadingIcon="alert-circle-outline" title={texts.reportMenu} onPress={report} />
    </AnchoredMenu>
  );
}
