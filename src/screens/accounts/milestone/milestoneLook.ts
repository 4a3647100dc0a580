/** Tints and rings are fills. Only `textVar` is dark enough, or in the dark light enough, to be read. */
export const MILESTONE_COLORS = [
  {
    id: 'orange',
    tintVar: '--orange-9',
    ringVar: '--orange-10',
    tintLightVar: '--orange-4',
    ringLightVar: '--orange-6',
    textVar: '--orange-11',
  },
  {
    id: 'yellow',
    tintVar: '--yellow-6',
    ringVar: '--yellow-8',
    tintLightVar: '--yellow-4',
    ringLightVar: '--yellow-6',
    textVar: '--yellow-11',
  },
  {
    id: 'indigo',
    tintVar: '--indigo-8',
    ringVar: '--indigo-11',
    tintLightVar: '--indigo-4',
    ringLightVar: '--indigo-6',
    textVar: '--indigo-11',
  },
  {
    id: 'pink',
    tintVar: '--pink-8',
    ringVar: '--pink-9',
    tintLightVar: '--pink-4',
    ringLightVar: '--pink-6',
    textVar: '--pink-11',
  },
  {
    id: 'blue',
    tintVar: '--blue-8',
    ringVar: '--blue-10',
    tintLightVar: '--blue-4',
    ringLightVar: '--blue-6',
    textVar: '--blue-11',
  },
] as const;

export type MilestoneColor = (typeof MILESTONE_COLORS)[number];
export type MilestoneColorId = MilestoneColor['id'];

export const DEFAULT_MILESTONE_COLOR: MilestoneColorId = 'orange';

export const getMilestoneColor = (id: string) =>
  MILESTONE_COLORS.find((color) => color.id === id) ?? MILESTONE_COLORS[0];

export const SHARE_CARD_WIDTH = 403;
export const SHARE_CARD_HEIGHT = 562;

export const MILESTONE_REVEAL_DELAY_MS = 1000;
export const MILESTONE_REVEAL_DURATION_MS = 2500;
