import type { ComponentProps, PropsWithChildren } from 'react';
import { View } from 'react-native';
import { OverviewPage } from '@/components/pages/Overview';
import { QelText } from '@/components/qel/QelText';

type Props = PropsWithChildren<Pick<ComponentProps<typeof OverviewPage>, 'ref' | 'onRefresh'>> & {
  /** Fine print at the end. */
  disclaimer?: string | false;
};

/** The scrolling column of cards that every state of the advice screen is drawn in. */
export function AdvicePage({ disclaimer, children, ...page }: Props) {
  return (
    <OverviewPage {...page}>
      {children}
      {!!disclaimer && (
        <QelText size="sm" color="secondary" className="px-default text-center">
          {disclaimer}
        </QelText>
      )}
    </OverviewPage>
  );
}

/** A centred card with room around it. */
export const PromptCard = ({ children }: PropsWithChildren) => (
  <View className="items-center gap-xs rounded-lg bg-background-primary px-xl py-2xl shadow-sm">{children}</View>
);
