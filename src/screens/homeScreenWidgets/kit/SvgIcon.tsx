import { SvgWidget } from '@/platform/homeScreenWidgets';

export type WidgetIconProps = { size: number; color: string; clickAction?: string };

type SvgIconProps = WidgetIconProps & {
  viewBox?: string;
  /** The drawing's own elements. They are filled in the icon's colour. */
  paths: string;
};

/** A square icon. */
export const SvgIcon = ({ size, color, clickAction, viewBox = '0 0 24 24', paths }: SvgIconProps) => (
  <SvgWidget
    svg={`<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="${viewBox}" fill="none"><g fill="${color}">${paths}</g></svg>`}
    style={{ width: size, height: size }}
    clickAction={clickAction}
  />
);
