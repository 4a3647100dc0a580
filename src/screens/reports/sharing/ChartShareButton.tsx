import type { ReactElement } from 'react';
import { QelButton } from '@/components/qel/QelButton';
import { QelShareIcon } from '@/components/qel/QelIcon';
import { useNavigation } from '@/navigation/useNavigation';
import { ChartShareModalRoute } from '../routes';

/** What a shared picture says about its chart. */
export type ChartShareTitles = {
  /** The card's heading, such as "Spending by category". */
  shareCardTitle?: string;
  /** The card's date line. */
  shareCardSubtitle?: string;
  /** The chart's first name, which also names the file. */
  shareDefaultTitle?: string;
};

export type ChartShareButtonProps = ChartShareTitles & {
  /** Draws the chart for the picture. It is called on a press, and nothing opens without a chart. */
  getChart: () => ReactElement | null;
  /** Properties of the event that a share sends. Without them there is none. */
  shareAnalytics?: Record<string, string>;
  className?: string;
};

export function ChartShareButton({
  getChart,
  shareCardTitle,
  shareCardSubtitle,
  shareDefaultTitle,
  shareAnalytics,
  className,
}: ChartShareButtonProps) {
  const { showModal } = useNavigation();

  function share() {
    const chart = getChart();
    if (!chart) return;
    showModal(ChartShareModalRoute, {
      chart,
      cardTitle: shareCardTitle,
      cardSubtitle: shareCardSubtitle,
      defaultTitle: shareDefaultTitle,
      analytics: shareAnalytics,
    });
  }

  return (
    <QelButton
      variant="text"
      colorScheme="secondary"
      size="lg"
      aria-label="Share"
      className={className}
      icon={<QelShareIcon size="md" />}
      onPress={share}
    />
  );
}
