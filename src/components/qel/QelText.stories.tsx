/*
 * Shows the text component in the catalogue, with a default story driven by the controls and a
 * gallery of fixed samples. The gallery goes through sizes, weights, colours, class modifiers,
 * truncation and alignment. Each sample is a small caption above the text it describes.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inColumn, SAMPLE_SENTENCE, selectOf, Specimen } from '@/catalogue/specimens';
import { QelText, type QelTextProps } from './QelText';
import { QelView } from './QelView';

const SIZES = ['2xs', 'xs', 'sm', 'base', 'lg', '20', 'xl', '2xl', '3xl'] as const;
const WEIGHTS = ['book', 'medium', 'bold'] as const;
const COLORS = [
  'primary',
  'secondary',
  'link',
  'success',
  'info',
  'warning',
  'danger',
  'brand',
  'purple',
  'white',
  'black',
] as const;
/**
 * White and black text would vanish on a backdrop of their own colour, so each gets the opposite
 * one. For other colours the lookup gives undefined, which adds no class, although the type says
 * `string`.
 */
const BACKDROPS: Record<string, string> = { white: 'bg-content-black p-xs', black: 'bg-content-white p-xs' };
/**
 * Long enough to give the line limits in the gallery something to cut.
 */
const PARAGRAPH =
  'Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore et dolore. ' +
  'Ut enim ad minim veniam, quis nostrud exercitation ullamco laboris nisi ut aliquip ex ea commodo consequat. ' +
  'Duis aute irure dolor in reprehenderit in voluptate velit esse cillum dolore eu fugiat.';

/**
 * The caption is taken out here and the remaining props go to the text under show. `children`
 * falls back to the sample sentence, so most samples name only the prop they vary.
 */
function Sample({ caption, children = SAMPLE_SENTENCE, ...props }: QelTextProps & { caption: string }) {
  return (
    <QelView>
      <QelText size="2xs" color="secondary">
        {caption}
      </QelText>
      <QelText {...props}>{children}</QelText>
    </QelView>
  );
}

const meta = {
  component: QelText,
  decorators: [inColumn()],
  args: { children: SAMPLE_SENTENCE },
  argTypes: { size: selectOf(SIZES), weight: selectOf(WEIGHTS), color: selectOf(COLORS) },
} satisfies Meta<typeof QelText>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The args are not read, so the controls have no effect here. Three weights times nine sizes make
 * 27 samples in the first block. The alignment samples sit in bordered boxes, which show the edges
 * the text is aligned to.
 */
export const Gallery: Story = {
  render: () => (
    <>
      <Specimen caption="SIZE × WEIGHT">
        {WEIGHTS.map((weight) => (
          <Specimen key={weight} caption={`weight=${weight}`}>
            {SIZES.map((size) => (
              <Sample key={size} caption={`size=${size}`} size={size} weight={weight} />
            ))}
          </Specimen>
        ))}
      </Specimen>
      <Specimen caption="COLORS">
        {COLORS.map((color) => (
          <Sample key={color} caption={`color=${color}`} color={color} className={BACKDROPS[color]} />
        ))}
      </Specimen>
      <Specimen caption="STYLE MODIFIERS (CLASSNAME)">
        {['italic', 'uppercase', 'lowercase', 'underline'].map((name) => (
          <Sample key={name} caption={name} className={name} />
        ))}
      </Specimen>
      <Specimen caption="TRUNCATION (NUMBEROFLINES)">
        {[1, 2, 3].map((lines) => (
          <Sample key={lines} caption={`numberOfLines=${lines}`} numberOfLines={lines}>
            {PARAGRAPH}
          </Sample>
        ))}
      </Specimen>
      <Specimen caption="ALIGNMENT (CLASSNAME)">
        {['text-left', 'text-right', 'text-center', 'text-justify'].map((name) => (
          <QelView key={name} className="rounded-md border border-divider-primary p-xs">
            <Sample caption={name} className={name}>
              {SAMPLE_SENTENCE}. {SAMPLE_SENTENCE}.
            </Sample>
          </QelView>
        ))}
      </Specimen>
    </>
  ),
};
