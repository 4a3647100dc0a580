/*
 * Draws the receipt widget: an optional header and, under it, two equal buttons for scanning and
 * uploading. The layout follows from the width and height passed in, with height deciding on the
 * header and width on the size of the buttons' contents. The buttons carry only action names;
 * turning these into links is left to the widget's definition, which must know the same names.
 */
import { FlexWidget, TextWidget } from '@/platform/homeScreenWidgets';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import type { WidgetIconProps } from '../kit/SvgIcon';
import { WidgetCard } from '../kit/WidgetCard';
import { CameraIcon, QuorvanMarkIcon, UploadIcon } from './icons';

/**
 * These values are the keys of the link table in scanReceiptKind; a click on an action without an
 * entry there does nothing.
 */
export const SCAN_RECEIPT_WIDGET_CLICK_ACTIONS = {
  OPEN_SCAN_RECEIPT: 'OPEN_SCAN_RECEIPT',
  OPEN_UPLOAD_RECEIPT: 'OPEN_UPLOAD_RECEIPT',
} as const;

/**
 * Read once on load, so the styles below are fixed from then on.
 */
const { color, fontSize, fontWeight, radius, spacing, variables } = AndroidWidgetTheme;
const { background, content } = variables.color;

/** Below this height the buttons need all of it. */
const HEIGHT_WITH_HEADER = 148;

/** Below this width their texts are smaller. */
const FULL_WIDTH = 150;

/**
 * The header uses this as it is; the buttons replace the font size with their own.
 */
const textStyle = { fontSize: fontSize.large, fontWeight: fontWeight.medium, color: content.primary };

type ReceiptButtonProps = {
  title: string;
  /**
   * Serves as both the icon's side and the text's font size, so the two stay in proportion.
   */
  size: number;
  Icon: (props: WidgetIconProps) => React.JSX.Element;
  clickAction: string;
};

/**
 * A height of 0 with flex 1 lets the buttons share the column equally, whatever they contain. The
 * label is made from the title, as in "Scan a receipt", so the title has to be a verb. Font
 * scaling is off, because the text's size is already chosen to suit the widget's width.
 */
const ReceiptButton = ({ title, size, Icon, clickAction }: ReceiptButtonProps) => (
  <FlexWidget
    style={{
      flex: 1,
      height: 0,
      width: 'match_parent',
      flexDirection: 'row',
      justifyContent: 'center',
      alignItems: 'center',
      flexGap: spacing.small,
      backgroundColor: background.secondary,
      borderRadius: radius.large,
    }}
    clickAction={clickAction}
    accessibilityLabel={`${title} a receipt`}
  >
    <Icon size={size} color={content.primary} />
    <TextWidget text={title} maxLines={1} allowFontScaling={false} style={{ ...textStyle, fontSize: size }} />
  </FlexWidget>
);

/** Two buttons that bring a receipt into the app. */
export const ScanReceiptWidget = ({ width, height }: { width: number; height: number }) => (
  <WidgetCard>
    {height >= HEIGHT_WITH_HEADER && (
      <FlexWidget
        style={{
          width: 'match_parent',
          flexDirection: 'row',
          alignItems: 'center',
          paddingTop: spacing.medium,
          paddingHorizontal: spacing.medium,
        }}
      >
        <FlexWidget style={{ flex: 1, width: 0 }}>
          <TextWidget text="Receipts" maxLines={1} allowFontScaling={false} style={textStyle} />
        </FlexWidget>
        <QuorvanMarkIcon size={fontSize.large} color={color.orange9} />
      </FlexWidget>
    )}
    <FlexWidget
      style={{
        flex: 1,
        height: 0,
        width: 'match_parent',
        flexGap: spacing.small,
        paddingTop: spacing.small,
        paddingHorizontal: spacing.medium,
        paddingBottom: spacing.medium,
      }}
    >
      <ReceiptButton
        title="Scan"
        size={width < FULL_WIDTH ? fontSize.base : fontSize.large}
        Icon={CameraIcon}
        clickAction={SCAN_RECEIPT_WIDGET_CLICK_ACTIONS.OPEN_SCAN_RECEIPT}
      />
      <ReceiptButton
        title="Upload"
        size={width < FULL_WIDTH ? fontSize.base : fontSize.large}
        Icon={UploadIcon}
        clickAction={SCAN_RECEIPT_WIDGET_CLICK_ACTIONS.OPEN_UPLOAD_RECEIPT}
      />
    </FlexWidget>
  </WidgetCard>
);
