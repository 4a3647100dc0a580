/*
 * Draws the picture that gets shared: an optional title, a panel with the chart and its header,
 * and a footer with the logo and the site's host. The chart sets the width, which is measured and
 * then handed to the title, so the title appears only after the first layout. The background
 * decides the colour of the text and the look of the logo. Text ignores the device's font scaling,
 * so the picture comes out the same under any text size setting.
 */
import { useState, type ComponentRef, type ReactNode, type Ref } from 'react';
import { View } from 'react-native';
import { Logo } from '@/components/kit/media/Logo';
import { QelText } from '@/components/qel/QelText';
import { getUserFacingHost } from '@/lib/links/externalUrls';
import { readableColor, transparentize } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import { getChartShareLogoAppearance } from './shareBackgrounds';

const LOGO_WIDTH = 128;

export type ChartShareCardProps = {
  title: string;
  /**
   * A resolved colour and not a theme name, because the text colour is worked out from it.
   */
  background: string;
  chart: ReactNode;
  cardTitle?: string;
  cardSubtitle?: string;
  /**
   * Goes to the outermost view, so a capture takes in the background and the footer as well.
   */
  ref?: Ref<ComponentRef<typeof View>>;
};

/** The picture that is shared. */
export function ChartShareCard({ title, background, chart, cardTitle, cardSubtitle, ref }: ChartShareCardProps) {
  const theme = useTheme();
  const { white, black } = theme.variables.color.content;
  // Zero until the panel has been laid out, and the title waits for it. Drawn earlier, a long
  // title would have no width to wrap in and could widen the card that is being measured.
  const [innerWidth, setInnerWidth] = useState(0);
  const isAllWhite = getChartShareLogoAppearance({ background, theme }) === 'allWhite';
  // Where the logo is all white the text is white too. Elsewhere black or white is picked to be
  // readable on the background. The logo's lettering follows this ink, but its mark turns white
  // only in the all-white case.
  const ink = isAllWhite ? white : readableColor(background, black, white);

  return (
    // A view that Android has flattened away can't be captured.
    <View
      ref={ref}
      collapsable={false}
      className="gap-xl overflow-hidden border py-xl"
      style={{ backgroundColor: background, borderColor: transparentize(theme.variables.color.content.white, 0.9) }}
    >
      {/* As wide as the chart, so that a long name wraps instead of widening the card. */}
      {!!title && innerWidth > 0 && (
        <View className="self-center" style={{ width: innerWidth }}>
          <QelText
            size="lg"
            weight="medium"
            allowFontScaling={false}
            className="text-center"
            style={{ color: ink, overflowWrap: 'anywhere' } as object}
          >
            {title}
          </QelText>
        </View>
      )}
      <View
        className="mx-xl overflow-hidden rounded-lg bg-background-primary"
        onLayout={({ nativeEvent }) => setInnerWidth(nativeEvent.layout.width)}
      >
        {Boolean(cardTitle || cardSubtitle) && (
          <View className="gap-2xs border-b border-divider-primary px-default py-sm">
            {!!cardTitle && (
              <QelText size="2xs" weight="medium" color="secondary" allowFontScaling={false} className="uppercase">
                {cardTitle}
              </QelText>
            )}
            {!!cardSubtitle && (
              <QelText size="sm" weight="medium" allowFontScaling={false}>
                {cardSubtitle}
              </QelText>
            )}
          </View>
        )}
        <View className="p-default">{chart}</View>
      </View>
      <View className="flex-row items-center justify-between gap-default px-xl">
        <View className="flex-row items-center gap-xs">
          <QelText size="xs" weight="medium" allowFontScaling={false} style={{ color: ink }}>
            Powered by
          </QelText>
          <Logo width={LOGO_WIDTH} whiteMark={isAllWhite} whiteText={ink === white} />
        </View>
        <QelText size="xs" weight="medium" allowFontScaling={false} style={{ color: ink, opacity: 0.6 }}>
          {getUserFacingHost('landing')}
        </QelText>
      </View>
    </View>
  );
}
