/*
 * Offers the tag hues as a group of radio buttons, six to a row, and reports the chosen one as a
 * color. The swatches are drawn in the shades of the current theme, while the check mark goes by
 * hue, so the two can differ in shade.
 */
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelView } from '@/components/qel/QelView';
import { arrowKeyProps } from '@/platform/inputProps';
import { readableColor } from '@/theme/colors';
import { darkTheme, lightTheme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import { upperFirst } from 'es-toolkit';
import { getTagColor, TAG_HUES, type TagHue } from './tags';

/** A tag keeps the shade that its hue had in the appearance in which it was saved. */
const isShadeOf = (hue: TagHue, color: string) =>
  [lightTheme, darkTheme].some((theme) => getTagColor(hue, theme).toLowerCase() === color.toLowerCase());

/**
 * `value` is a color and not the name of a hue. If it matches no hue in either theme, no swatch is
 * checked.
 */
export function TagColorPicker({ value, onChange }: { value: string; onChange: (color: string) => void }) {
  const theme = useTheme();

  return (
    <QelView role="radiogroup" aria-label="Color" className="flex-row flex-wrap gap-y-sm" {...arrowKeyProps}>
      {TAG_HUES.map((hue) => {
        const color = getTagColor(hue, theme);
        // Compared with both themes: a tag saved in the light one still has its hue checked in the
        // dark one, though `color` is another shade there. Pressing that swatch reports the shade
        // of the current theme.
        const isChosen = isShadeOf(hue, value);
        return (
          <QelView key={hue} className="w-1/6 items-center px-[3px]">
            <QelPressable
              role="radio"
              aria-label={upperFirst(hue)}
              aria-checked={isChosen}
              hitSlop={3}
              onPress={() => onChange(color)}
              className="focus-ring-outside aspect-square w-full max-w-11 items-center justify-center rounded-round active:opacity-60"
              style={{ backgroundColor: color }}
            >
              {isChosen && <Icon name="check" size={22} color={readableColor(color)} />}
            </QelPressable>
          </QelView>
        );
      })}
    </QelView>
  );
}
