/*
 * Shows the text component in the catalogue, once with editable arguments and once as a gallery.
 * The lists of faces and sizes feed both the controls in `meta` and the rows of the gallery, so a
 * value added to them turns up in both. The gallery also sets faces through class names, which
 * takes the other path through `Text`.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { sizes, type FontSize } from '@/theme/typography';
import { inColumn, SAMPLE_SENTENCE, selectOf, Specimen } from '@/catalogue/specimens';
import { Text } from './Text';

const FACES = [
  'book',
  'medium',
  'bold',
  'bookItalic',
  'mediumItalic',
  'boldItalic',
  'secondaryBook',
  'secondaryMedium',
  'secondaryBold',
  'secondaryBookItalic',
  'secondaryMediumItalic',
  'secondaryBoldItalic',
] as const;
/**
 * Read from the theme, so a new size appears by itself. The cast is needed because `Object.keys`
 * returns plain strings.
 */
const SIZES = Object.keys(sizes) as FontSize[];
/**
 * Each class is drawn twice, as it is and with `italic` added. The label drops the prefix:
 * `font-primary-book` reads "book" and then "book italic".
 */
const FACE_CLASSES = {
  'Primary typeface (className)': ['font-primary-book', 'font-primary-medium', 'font-primary-bold'],
  'Secondary typeface (className)': ['font-secondary-book', 'font-secondary-medium', 'font-secondary-bold'],
};

const meta = {
  component: Text,
  decorators: [inColumn()],
  args: { children: SAMPLE_SENTENCE },
  argTypes: { fontStyle: selectOf(FACES), size: selectOf(SIZES) },
} satisfies Meta<typeof Text>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: () => (
    <>
      <Specimen caption="Font Styles (prop)">
        {FACES.map((face) => (
          <Text key={face} fontStyle={face}>
            {face}: The quick brown fox
          </Text>
        ))}
      </Specimen>
      {Object.entries(FACE_CLASSES).map(([caption, faces]) => (
        <Specimen key={caption} caption={caption}>
          {faces
            .flatMap((face) => [face, `${face} italic`])
            .map((className) => (
              <Text key={className} className={className}>
                {className.replace(/^font-\w+-/, '')}
              </Text>
            ))}
        </Specimen>
      ))}
      <Specimen caption="Sizes">
        {SIZES.map((size) => (
          <Text key={size} size={size}>
            {size}
          </Text>
        ))}
      </Specimen>
    </>
  ),
};
