/*
 * Provides catalogue specimens for toggles: a gallery that crosses variants and sizes with a fixed
 * list of states, and a sample group of icon toggles. In both the toggle comes from the caller, as
 * a render function or as a component, so different toggles can share one layout.
 */
import type { ComponentType, ReactNode } from 'react';
import { Row, Specimen, SpecimenRow } from '@/catalogue/specimens';
import { QelColumnsIcon, QelGridIcon, QelListIcon } from './QelIcon';
import { QelToggleButtonGroup, type QelToggleButtonGroupProps } from './QelToggleButtonGroup';

/**
 * Covers the four combinations of the two flags. Names must stay distinct, since callers may tell
 * the toggles of a row apart by them.
 */
const STATES = [
  { name: 'off', pressed: false, disabled: false },
  { name: 'on', pressed: true, disabled: false },
  { name: 'disabled', pressed: false, disabled: true },
  { name: 'disabled on', pressed: true, disabled: true },
];

type GalleryProps<Variant, Size> = {
  variants: readonly Variant[];
  sizes: readonly Size[];
  /** Draws one toggle; `name` tells its state, and is unique within its row. */
  children: (toggle: (typeof STATES)[number] & { variant: Variant; size: Size }) => ReactNode;
};

/** Every variant and size of a toggle in its four states. */
export function ToggleGallery<Variant extends string, Size extends string>(props: GalleryProps<Variant, Size>) {
  // Two variants in three sizes make 2 × 3 × 4 = 24 calls of `children`. Each row receives its
  // toggles as an array, so the element returned needs a key of its own, for which `name` serves.
  return props.variants.map((variant) => (
    <Specimen key={variant} caption={variant} className="self-stretch">
      {props.sizes.map((size) => (
        <SpecimenRow key={size} caption={size}>
          <Row className="flex-1">{STATES.map((state) => props.children({ ...state, variant, size }))}</Row>
        </SpecimenRow>
      ))}
    </Specimen>
  ));
}

type Toggle = ComponentType<{ value: string; accessibilityLabel: string; children: ReactNode }>;

/** A group of three icon toggles. */
export function ViewModes({ Toggle, ...props }: QelToggleButtonGroupProps & { Toggle: Toggle }) {
  // The spread follows the defaults, so a caller can replace the label or the initial selection.
  // `children` passed that way give way to the toggles written here. The default `list` has to
  // match the `value` of one of them.
  return (
    <QelToggleButtonGroup accessibilityLabel="View mode" defaultValue={['list']} {...props}>
      <Toggle value="list" accessibilityLabel="List">
        <QelListIcon />
      </Toggle>
      <Toggle value="grid" accessibilityLabel="Grid">
        <QelGridIcon />
      </Toggle>
      <Toggle value="columns" accessibilityLabel="Columns">
        <QelColumnsIcon />
      </Toggle>
    </QelToggleButtonGroup>
  );
}
