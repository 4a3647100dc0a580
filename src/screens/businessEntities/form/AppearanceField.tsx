/*
 * Draws the part of the business form that decides how the business looks: a preview, the logo
 * buttons and a row of colour swatches. The logo state and its writes come in as props from
 * useBusinessLogo, while the colour lives in the surrounding form's values. A picked image goes
 * straight to change, but a pressed swatch only alters the form, so the colour waits for the save.
 */
import { startCase } from 'es-toolkit';
import { View } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { SMALL_PICTURE_PX, useImagePicker } from '@/components/kit/media/useImagePicker';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { arrowKeyProps } from '@/platform/inputProps';
import { BusinessEntityLogo } from '../shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_COLOR_ICON_COLORS, BUSINESS_ENTITY_COLORS } from '../shared/colors';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import type { BusinessFormValues } from './BusinessEntityForm';
import type { useBusinessLogo } from './useBusinessLogo';

/**
 * The swatches act as one radio group. Both the checked state and onSelect use the light
 * background of a colour, whatever the theme, because that is the form in which a business stores
 * it.
 */
function ColorSwatches({ selected, onSelect }: { selected?: string; onSelect: (color: string) => void }) {
  const { uiTheme } = useTheme();
  return (
    <View role="radiogroup" {...arrowKeyProps} aria-label="Color" className="-mx-1 flex-row">
      {BUSINESS_ENTITY_COLORS.map(({ name, value }) => {
        // An exact string match, so the caller passes the colour in lower case, as the palette has
        // it. With selected undefined, no swatch is checked.
        const isSelected = value === selected;
        // In the dark theme the stored "#ffc9b1" is painted as "#5B230D", the same fill that the
        // logo square gets.
        const fill = BUSINESS_ENTITY_COLOR_ICON_COLORS[value]?.background[uiTheme] ?? value;
        return (
          <QelPressable
            key={value}
            role="radio"
            aria-checked={isSelected}
            aria-label={startCase(name)}
            onPress={() => onSelect(value)}
            className="max-w-10 flex-1 p-0.5 active:opacity-70"
          >
            <View
              className={cn(
                'aspect-square rounded-md border-2 p-0.5',
                isSelected ? 'border-border-brand' : 'border-transparent',
              )}
            >
              <View className="flex-1 rounded-sm border border-border-primary" style={{ backgroundColor: fill }} />
            </View>
          </QelPressable>
        );
      })}
    </View>
  );
}

/** The logo of a business, or the colour that it has without one. */
export function AppearanceField({ logo, change, remove, isUploading, isRemoving }: ReturnType<typeof useBusinessLogo>) {
  // The colour is read from the form, so the preview follows a pressed swatch before anything is
  // saved.
  const { values, setFieldValue } = useFormContext<BusinessFormValues>();
  const [ImagePickerSheet, { show }] = useImagePicker({
    maxSide: SMALL_PICTURE_PX,
    onResponse: (image) => void change(image),
  });
  // Upload and removal block each other's buttons, since both end by setting the same logo state
  // and the later one to finish would win.
  const isBusy = isUploading || isRemoving;

  // A logo takes precedence over the colour: while there is one, no swatch is shown as selected.
  // Pressing a swatch then still changes the form's colour, which comes into view once the logo is
  // removed.
  return (
    <RowGroup isList title="Appearance">
      <View className="gap-default p-default">
        <View className="flex-row items-center gap-default">
          <View className="size-16 items-center justify-center">
            {isUploading ? (
              <QelSpinner size="lg" />
            ) : (
              <BusinessEntityLogo logoUrl={logo?.uri} color={values.color} size={64} iconSize={28} borderRadius={12} />
            )}
          </View>
          <View className="shrink items-start gap-xs">
            <QelButton disabled={isBusy} onPress={show} className="h-auto min-h-11 py-2xs">
              <QelButton.Label numberOfLines={2} className="text-center">
                {logo ? 'Change logo' : 'Upload logo or brand image'}
              </QelButton.Label>
            </QelButton>
            {logo && (
              <QelButton
                variant="text"
                colorScheme="red"
                size="xs"
                disabled={isBusy}
                isLoading={isRemoving}
                onPress={() => void remove()}
              >
                Remove logo
              </QelButton>
            )}
          </View>
        </View>
        <View className="gap-2xs">
          <QelText size="sm" color="secondary">
            Or select a color
          </QelText>
          <ColorSwatches
            selected={logo ? undefined : values.color.toLowerCase()}
            onSelect={(color) => void setFieldValue('color', color)}
          />
        </View>
      </View>
      <ImagePickerSheet />
    </RowGroup>
  );
}
