/*
 * Explains that an action is reserved to the household's owner and names that person. The message
 * is a component of its own, so that it can stand inside another screen, as it does in the one for
 * inviting members, or fill the screen defined here under a title bar.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Banner } from '@/components/kit/feedback/Banner';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { MEMBERS } from '@common/copy/members';
import type { OwnerRestrictedVariant } from './ownerRestriction';

/**
 * Looked up by variant for the first line and the end of the second, while the start of the second
 * is shared. Every variant therefore needs both of its texts in this copy.
 */
const COPY = MEMBERS.OWNER_RESTRICTED;

const Line = ({ children }: { children: ReactNode }) => <QelText color="secondary">{children}</QelText>;

/** Tells whom to ask. */
export function OwnerRestrictedAccessMessage({
  ownerName,
  variant,
}: {
  ownerName: string;
  variant: OwnerRestrictedVariant;
}) {
  return (
    <Banner type="plain">
      <View className="flex-1 gap-xl p-xl">
        <Line>{COPY[variant].LINE_1}</Line>
        <Line>
          {COPY.LINE_2_A} <QelText weight="medium">{ownerName}</QelText> {COPY[variant].LINE_2_B}
        </Line>
      </View>
    </Banner>
  );
}

type Props = { title: string; ownerName: string; variant: OwnerRestrictedVariant };

/**
 * The title goes to the bar and the remaining props go to the message unchanged.
 */
export function OwnerRestrictedActionScreen({ title, ...message }: Props) {
  return (
    <Screen>
      <CloseBar title={title} />
      <PageBody>
        <OwnerRestrictedAccessMessage {...message} />
      </PageBody>
    </Screen>
  );
}
