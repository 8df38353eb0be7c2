import { useState } from "react";
import { View } from "react-native";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { PlaceChoices } from "./PlaceChoices";
import { type CreateWay, WayRows } from "./WayRows";

const texts = cardSubjectsStrings;

interface Props {
  visible: boolean;
  place: StudyPlace;
  places: readonly StudyPlace[];
  withWyla: boolean;
  onPlaceChange: (placeId: string) => void;
  onCreateSubject: (name: string) => Promise<string>;
  onWay: (way: CreateWay) => void;
  onDismiss: () => void;
}

function CreateCards({ place, places, withWyla, onPlaceChange, onCreateSubject, onWay, ...dialog }: Props) {
  const [showsPlaces, setShowsPlaces] = useState(false);

  function choose({ id }: StudyPlace) {
    onPlaceChange(id);
    endDoubleTap();
    setShowsPlaces(false);
  }

  return (
    <GlassDialog {...dialog} closable title={texts.howTitle}>
      <View style={layout.stack}>
        <RowsGroup flush>
          <SettingsRow
            icon="folder-outline"
            title={texts.savedIn(place.title)}
            accessibilityHint={texts.chooseSavePlace}
            expanded={showsPlaces}
            onPress={withTick(() => {
              endDoubleTap();
              setShowsPlaces(!showsPlaces);
            })}
          />
        </RowsGroup>
        {showsPlaces ? (
          <PlaceChoices places={places} value={place.id} onChoose={choose} onCreate={onCreateSubject} />
        ) : (
          <>
            {withWyla ? (
              <WayRows
                label={texts.withWyla}
                ways={["photo", "mistake", "pdf", "youtube", "text"]}
                onWay={onWay}
              />
            ) : null}
            <WayRows
              label={withWyla ? texts.yourself : undefined}
              ways={["write", "paste", "file"]}
              onWay={onWay}
            />
          </>
        )}
      </View>
    </GlassDialog>
  );
}

/** Where new cards go, and the ways to make them; its owner carries the way out. */
export const CreateCardsSheet = freshDialog(CreateCards);
