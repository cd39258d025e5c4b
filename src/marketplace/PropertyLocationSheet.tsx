import { BottomSheet, Button, ChoiceRow, space } from '@/kit';
import { getText } from '@/core/helpers/text';

interface Props {
  locations: string[];
  chosen: string[];
  onChange: (chosen: string[]) => void;
  onApply: () => void;
  onClose: () => void;
}

/** Chooses the places whose properties are shown. */
export function PropertyLocationSheet({ locations, chosen, onChange, onApply, onClose }: Props) {
  const areAll = locations.every((place) => chosen.includes(place));
  const toggle = (place: string) =>
    onChange(chosen.includes(place) ? chosen.filter((each) => each !== place) : [...chosen, place]);
  return (
    <BottomSheet
      title="Filter Location"
      subtitle="Display projects based on selected location."
      onClose={onClose}
      style={{ gap: space.xs }}
    >
      <ChoiceRow several text="All Location" chosen={areAll} onPress={() => onChange(areAll ? [] : locations)} />
      {locations.map((place) => (
        <ChoiceRow key={place} several text={getText(place)} chosen={chosen.includes(place)} onPress={() => toggle(place)} />
      ))}
      <Button title="Apply" onPress={onApply} />
    </BottomSheet>
  );
}
