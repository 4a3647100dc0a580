import { libraryDrawings } from '@/generated/icons';
import { MARK_PATH } from './brandMark';

/** One path on a grid of 24 by 24: an outline unless it says otherwise. */
export type Layer = {
  d: string;
  paint?: 'fill' | 'both';
  /** A colour of its own, in place of the icon's. */
  color?: string;
  strokeWidth?: number;
  transform?: string;
};

const band = (d: string, color: string): Layer => ({ d, color, strokeWidth: 4.2 });
const facet = (d: string, color: string): Layer => ({ d, color, paint: 'fill' });

const ownDrawings = {
  quorvan: [{ d: MARK_PATH, paint: 'fill', transform: 'translate(0 1.7) scale(0.857)' }],
  'home-filled': [{ d: 'M3 9l9-7 9 7v11a2 2 0 0 1-2 2h-3.5v-9h-7v9H5a2 2 0 0 1-2-2z', paint: 'both' }],
  google: [
    band('M17.9 5.9A8.5 8.5 0 0 0 4.4 8.2', '#ea4335'),
    band('M4.4 8.2a8.5 8.5 0 0 0 0 7.6', '#fbbc05'),
    band('M4.4 15.8a8.5 8.5 0 0 0 13.1 2.7', '#34a853'),
    band('M17.5 18.5A8.5 8.5 0 0 0 20.5 12H12', '#4285f4'),
  ],
  'google-play': [
    facet('M3.5 2 13 12l-9.5 10z', '#4285f4'),
    facet('M3.5 2l13 6.9L13 12z', '#34a853'),
    facet('M16.5 8.9 22 12l-5.5 3.1L13 12z', '#fbbc05'),
    facet('M3.5 22 13 12l3.5 3.1z', '#ea4335'),
  ],
} satisfies Record<string, Layer[]>;

export type IconName = keyof typeof libraryDrawings | keyof typeof ownDrawings;

export const drawings: Record<IconName, readonly Layer[]> = { ...libraryDrawings, ...ownDrawings };

/** Tells whether a name that came from data has a drawing. */
export const iconExists = (name: string): name is IconName => Object.hasOwn(drawings, name);

export const ICON_NAMES = Object.keys(drawings).filter(iconExists).sort();
