/** Tints and rings are fills. Only `textVar` is dark enough, or in the dark light enough, to be read. */
export const MILESTONE_COLORS = [
  {
    id: 'orange',
    tintVar: 'orange9',
    ringVar: 'orange10',
    tintLightVar: 'orange4',
    ringLightVar: 'orange6',
    textVar: 'orange11',
  },
  {
    id: 'yellow',
    tintVar: 'yellow6',
    ringVar: 'yellow8',
    tintLightVar: 'yellow4',
    ringLightVar: 'yellow6',
    textVar: 'yellow11',
  },
  {
    id: 'indigo',
    tintVar: 'indigo8',
    ringVar: 'indigo11',
    tintLightVar: 'indigo4',
    ringLightVar: 'indigo6',
    textVar: 'indigo11',
  },
  {
    id: 'pink',
    tintVar: 'pink8',
    ringVar: 'pink9',
    tintLightVar: 'pink4',
    ringLightVar: 'pink6',
    textVar: 'pink11',
  },
  {
    id: 'blue',
    tintVar: 'blue8',
    ringVar: 'blue10',
    tintLightVar: 'blue4',
    ringLightVar: 'blue6',
    textVar: 'blue11',
  },
] as const;

/**
 * `as const` on the list keeps the ids literal, so a colour added there extends both of these
 * types.
 */
export type MilestoneColor = (typeof MILESTONE_COLORS)[number];
export type MilestoneColorId = MilestoneColor['id'];

/**
 * The same colour as the fallback in getMilestoneColor, the first of the list.
 */
export const DEFAULT_MILESTONE_COLOR: MilestoneColorId = 'orange';

/**
 * Accepts any string and always finds a colour: an unknown id gets the first one, orange.
 */
export const getMilestoneColor = (id: string) =>
  MILESTONE_COLORS.find((color) => color.id === id) ?? MILESTONE_COLORS[0];

/**
 * The confetti in MilestoneShareCard is placed by coordinates within this size, with dots as far
 * down as 390, so a change here calls for a look at those.
 */
export const SHARE_CARD_WIDTH = 403;
export const SHARE_CARD_HEIGHT = 562;

export const MILESTONE_REVEAL_DELAY_MS = 1000;
export const MILESTONE_REVEAL_DURATION_MS = 2500;
