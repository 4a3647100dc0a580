/*
 * Holds the widgets' shared icons as SVG path data, drawn on the 24 by 24 grid that SvgIcon
 * assumes by default. Size, colour and click action pass through to it, so the paths carry no
 * colour of their own.
 */
import { SvgIcon, type WidgetIconProps } from './SvgIcon';

/**
 * Ends with a circle of radius 6.4 around the centre, which the even-odd rule cuts out of the
 * wheel; without that rule the hole could be filled.
 */
const WHEEL =
  'M9 4.2Q9.8 3.9 9.9 3L10 2.1Q10.1 1.2 11 1.2L13 1.2Q13.9 1.2 14 2.1L14.1 3Q14.2 3.9 15 4.2L15.4 4.4Q16.2 4.7 16.9 4.2L17.6 3.6Q18.4 3 19 3.7L20.3 5Q21 5.6 20.4 6.4L19.8 7.1Q19.3 7.8 19.6 8.6L19.8 9Q20.1 9.8 21 9.9L21.9 10Q22.8 10.1 22.8 11L22.8 13Q22.8 13.9 21.9 14L21 14.1Q20.1 14.2 19.8 15L19.6 15.4Q19.3 16.2 19.8 16.9L20.4 17.6Q21 18.4 20.3 19L19 20.3Q18.4 21 17.6 20.4L16.9 19.8Q16.2 19.3 15.4 19.6L15 19.8Q14.2 20.1 14.1 21L14 21.9Q13.9 22.8 13 22.8L11 22.8Q10.1 22.8 10 21.9L9.9 21Q9.8 20.1 9 19.8L8.6 19.6Q7.8 19.3 7.1 19.8L6.4 20.4Q5.6 21 5 20.3L3.7 19Q3 18.4 3.6 17.6L4.2 16.9Q4.7 16.2 4.4 15.4L4.2 15Q3.9 14.2 3 14.1L2.1 14Q1.2 13.9 1.2 13L1.2 11Q1.2 10.1 2.1 10L3 9.9Q3.9 9.8 4.2 9L4.4 8.6Q4.7 7.8 4.2 7.1L3.6 6.4Q3 5.6 3.7 5L5 3.7Q5.6 3 6.4 3.6L7.1 4.2Q7.8 4.7 8.6 4.4ZM12 5.6a6.4 6.4 0 1 0 0 12.8 6.4 6.4 0 0 0 0-12.8Z';
/**
 * Two circles around the same centre, 12 and 12, with radii 3.4 and 1.7. Even-odd filling leaves
 * the band between them, which sits free inside the wheel's hole.
 */
const RING = 'M12 8.6a3.4 3.4 0 1 0 0 6.8 3.4 3.4 0 0 0 0-6.8Zm0 1.7a1.7 1.7 0 1 1 0 3.4 1.7 1.7 0 0 1 0-3.4Z';

/** A toothed wheel with a ring at its centre. */
export const SettingsIcon = (props: WidgetIconProps) => (
  <SvgIcon {...props} paths={`<path fill-rule="evenodd" d="${WHEEL}"/><path fill-rule="evenodd" d="${RING}"/>`} />
);

/** A clockwise arrow, almost closed: what earlier months have left over. */
export const RolloverIcon = (props: WidgetIconProps) => (
  <SvgIcon
    {...props}
    paths='<path d="M20 4.25a1 1 0 0 0-2 0v1.9A8.5 8.5 0 1 0 20.3 13.4a1 1 0 0 0-1.97-.34A6.5 6.5 0 1 1 16.9 7.75h-2.4a1 1 0 0 0 0 2H19a1 1 0 0 0 1-1v-4.5Z"/>'
  />
);
