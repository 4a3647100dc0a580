/*
 * Draws child blocks in a frame, with a button that makes a picture of that frame. A press
 * captures the native view behind `frame`, then pushes the share screen with the picture's URI and
 * the shared texts of the same record. The heading, the subtitle and the button lie outside the
 * frame, so the picture holds none of them.
 */
import { useRef, type ComponentRef } from 'react';
import { View } from 'react-native';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { gql } from '@/lib/graphQl/gql';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { takePicture } from '@/platform/sharePicture';
import { ShareStatsScreenRoute } from '@/screens/reports/routes';
import type { ShareableBlockFieldsFragment } from '@common/generated/graphql';
import { GroupBlock } from './GroupBlock';
import type { BlockProps, BlockRecord } from './types';

const PICTURE_NAME = 'Review';

/**
 * The block's own fragment doesn't ask for `children`. `BlockFields` adds them for a block on a
 * page, and a block that is reached through a link has none, so the field has to be optional.
 */
type Data = ShareableBlockFieldsFragment & { children?: readonly BlockRecord[] | null };

/** Blocks in a frame, of which a person can share a picture. */
export function ShareableBlock({ data }: BlockProps<Data>) {
  const { title, subtitle, children, shareButtonText, sharedTitle, sharedSubtitle, sharedFooter, sharedContent } = data;
  const { push } = useNavigation();
  const toast = useToast(QelToast);
  const frame = useRef<ComponentRef<typeof View>>(null);

  // The push waits for the picture inside the same `try`, so the share screen opens with a
  // finished URI or not at all.
  const [isTaking, share] = useLoading(async () => {
    try {
      const { uri } = await takePicture(frame.current, PICTURE_NAME);
      push(ShareStatsScreenRoute, {
        sharedTitle: sharedTitle ?? undefined,
        sharedSubtitle: sharedSubtitle ?? undefined,
        sharedFooter: sharedFooter ?? undefined,
        sharedContent: sharedContent ?? undefined,
        sharedScreenshotUri: uri,
      });
    } catch {
      // The error stops here: the person stays on the page, and the button is there for another
      // try.
      toast.open({ variant: 'error', title: "The picture couldn't be made", description: 'Please try again.' });
    }
  });

  return (
    <View>
      <QelText role="heading" aria-level={1} size="20" weight="medium" className="mb-default text-center">
        {title}
      </QelText>
      <QelText className="mb-xs text-center">{subtitle}</QelText>
      {/* As wide as a phone, or its texts would be tiny in the picture. Android can't capture a flattened view. */}
      <View ref={frame} collapsable={false} className="w-full max-w-[358px] self-center bg-background-primary">
        <GroupBlock data={{ centered: true, children }} index={0} />
      </View>
      <PrimaryButton size="large" wide leftIcon="share" pending={isTaking} style={{ marginTop: 20 }} onPress={share}>
        {shareButtonText ?? 'Share'}
      </PrimaryButton>
    </View>
  );
}
ShareableBlock.fragments = {
  ShareableBlockFields: gql(`
    fragment ShareableBlockFields on ShareableBlock {
      title
      subtitle
      sharedTitle
      sharedSubtitle
      sharedFooter
      sharedContent
      shareButtonText
    }
  `),
};
