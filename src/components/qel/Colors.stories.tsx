/*
 * Draws the theme's color tokens as swatches. `byFamily` groups the token names, and `Swatch`
 * looks up the color behind a name. `Roles` applies them to the semantic tokens and `Scales` to
 * the palette, so a token added to either object turns up here without a change. `DarkScope`
 * instead checks that both text components follow a nested dark theme.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { groupBy } from 'es-toolkit';
import { inColumn, Row, Specimen } from '@/catalogue/specimens';
import { Text } from '@/components/kit/text/Text';
import { semantic, type ColorName } from '@/theme/colors';
import { newPalette } from '@/theme/palettes';
import { DarkThemeProvider } from '@/theme/ThemeScope';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * The family is what is left after cutting from the first hyphen on, or else the digits at the
 * end: "content-secondary" falls under "content", and "yellow9" under "yellow".
 */
const byFamily = (tokens: object) =>
  Object.entries(groupBy(Object.keys(tokens), (token) => token.replace(/-.*|\d+$/, '')));

/**
 * A component rather than a helper, so that the color hook runs once per swatch and not in a loop.
 * The cast is needed because `Object.keys` gives plain strings.
 */
function Swatch({ token, className }: { token: string; className: string }) {
  return <QelView className={className} style={{ backgroundColor: useCSSColorVariable(token as ColorName) }} />;
}

const meta = { decorators: [inColumn()] } satisfies Meta;

export default meta;

/**
 * The label leaves out the family and its hyphen: for "content-secondary", `slice(7 + 1)` gives
 * "secondary".
 */
export const Roles: StoryObj = {
  render: () => (
    <>
      {byFamily(semantic).map(([family, tokens]) => (
        <Specimen key={family} caption={family}>
          <Row>
            {tokens.map((token) => (
              <Row key={token} className="w-40 flex-nowrap">
                <Swatch token={token} className="size-6 rounded-sm border border-avatar-border" />
                <QelText size="xs">{token.slice(family.length + 1)}</QelText>
              </Row>
            ))}
          </Row>
        </Specimen>
      ))}
    </>
  ),
};

/**
 * The swatches of a hue share the row's width equally, however many steps it has.
 */
export const Scales: StoryObj = {
  render: () => (
    <QelView className="gap-2xs">
      {byFamily(newPalette).map(([hue, steps]) => (
        <Row key={hue} className="gap-0">
          <QelText size="xs" className="w-14">
            {hue}
          </QelText>
          {steps.map((step) => (
            <Swatch key={step} token={step} className="h-7 flex-1" />
          ))}
        </Row>
      ))}
    </QelView>
  ),
};

export const DarkScope: StoryObj = {
  render: () => (
    <DarkThemeProvider>
      <QelView className="rounded-lg bg-background-primary p-default shadow-lg">
        <QelText>Class names draw dark in here,</QelText>
        <Text color="content.secondary">and so does the older kit.</Text>
      </QelView>
    </DarkThemeProvider>
  ),
};
