/*
 * Holds the icons of the receipt widget as SVG path data, filled by SvgIcon in the colour it is
 * given. The outlines are closed shapes with a second shape inside, so they depend on even-odd
 * filling to look like lines.
 */
import { MARK_PATH } from '@/components/icons/brandMark';
import { SvgIcon, type WidgetIconProps } from '../kit/SvgIcon';

/**
 * The drawing is wider than it is high. By SVG's default it is scaled to fit the square and
 * centred: at size 28 it keeps 2 free above and below.
 */
export const QuorvanMarkIcon = (props: WidgetIconProps) => (
  <SvgIcon {...props} viewBox="0 0 28 24" paths={`<path fill-rule="evenodd" d="${MARK_PATH}"/>`} />
);

/**
 * Circles of radius 4 and 2.25 around the same centre, which leave a ring 1.75 thick.
 */
const LENS = 'M12 9.25a4 4 0 1 0 0 8 4 4 0 0 0 0-8Zm0 1.75a2.25 2.25 0 1 1 0 4.5 2.25 2.25 0 0 1 0-4.5Z';
const BODY =
  'M9.3 3.5c-.7 0-1.35.35-1.75.95L6.4 6.25H4.5A2.5 2.5 0 0 0 2 8.75V18a2.5 2.5 0 0 0 2.5 2.5h15A2.5 2.5 0 0 0 22 18V8.75a2.5 2.5 0 0 0-2.5-2.5h-1.9l-1.15-1.8a2.1 2.1 0 0 0-1.75-.95H9.3Zm-.25 1.9a.3.3 0 0 1 .25-.15h5.4c.1 0 .2.05.25.15l1.4 2.2c.15.25.45.4.75.4h2.4c.4 0 .75.35.75.75V18c0 .4-.35.75-.75.75h-15a.75.75 0 0 1-.75-.75V8.75c0-.4.35-.75.75-.75h2.4c.3 0 .6-.15.75-.4l1.4-2.2Z';

export const CameraIcon = (props: WidgetIconProps) => (
  <SvgIcon {...props} paths={`<path fill-rule="evenodd" d="${LENS}"/><path fill-rule="evenodd" d="${BODY}"/>`} />
);

/**
 * The front page is an outer and an inner outline; the last part is the visible edge of the page
 * behind it.
 */
const PAGES =
  'M9.5 2A2.5 2.5 0 0 0 7 4.5v11A2.5 2.5 0 0 0 9.5 18h9a2.5 2.5 0 0 0 2.5-2.5v-11A2.5 2.5 0 0 0 18.5 2h-9Zm0 1.75h9c.4 0 .75.35.75.75v11c0 .4-.35.75-.75.75h-9a.75.75 0 0 1-.75-.75v-11c0-.4.35-.75.75-.75ZM3.9 6.5a.9.9 0 0 0-.9.9V18a4 4 0 0 0 4 4h8.6a.875.875 0 0 0 0-1.75H7A2.25 2.25 0 0 1 4.75 18V7.4a.9.9 0 0 0-.85-.9Z';
/**
 * A single solid outline with nothing to cut out, so it needs no fill rule.
 */
const ARROW =
  'M13.4 6.25a.875.875 0 0 1 1.2 0l2.5 2.5a.875.875 0 0 1-1.2 1.25l-1.025-1.025v4.15a.875.875 0 0 1-1.75 0V8.975L12.1 10a.875.875 0 0 1-1.2-1.25l2.5-2.5Z';

/** Two pages, the front one with an arrow that points up. */
export const UploadIcon = (props: WidgetIconProps) => (
  <SvgIcon {...props} paths={`<path fill-rule="evenodd" d="${PAGES}"/><path d="${ARROW}"/>`} />
);
