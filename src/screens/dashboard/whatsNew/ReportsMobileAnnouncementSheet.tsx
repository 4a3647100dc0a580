/*
 * Presents a post in a bottom sheet, with a drawing or a video on top and one main button. Every
 * way out goes through the sheet's own closing: the buttons only ask it to dismiss, and its
 * `onDismiss` then chooses which callback to call. A ref carries that choice from the press to the
 * end of the closing.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { QelBottomSheet, type QelBottomSheetHandle } from '@/components/qel/QelBottomSheet';
import { QelText } from '@/components/qel/QelText';
import { useAutoPresentSheet } from '@/lib/hooks/useAutoPresentSheet';
import { LoopingVideo } from '@/platform/LoopingVideo';
import { ReportsPicture } from './ReportsPicture';
import type { WhatsNewPost } from './post';

interface Props {
  post: WhatsNewPost;
  /** Empty where there is no video. */
  videoUrl: string;
  /** Only one of these two is called, once the sheet has closed. */
  onDismiss: () => void;
  onCtaPress: () => void;
  onPresented?: () => void;
}

/** Rises as soon as it is mounted. */
export function ReportsMobileAnnouncementSheet({ post, videoUrl, onDismiss, onCtaPress, onPresented }: Props) {
  const sheet = useRef<QelBottomSheetHandle>(null);
  // A ref and not state, because nothing drawn depends on it and `onDismiss` must read the latest
  // value. It is never set back, so one mount serves one showing.
  const isClosedByAction = useRef(false);
  useAutoPresentSheet(sheet, { onPresented });
  // The handle is null before the sheet is mounted, and the call then does nothing.
  const close = () => void sheet.current?.dismiss();

  function explore() {
    // Must be set before closing, or `onDismiss` could still read false and report a plain
    // dismissal.
    isClosedByAction.current = true;
    close();
  }

  // The X leaves the ref false, as does any closing that the sheet starts itself, so those end in
  // `onDismiss`; the main button ends in `onCtaPress`.
  return (
    <QelBottomSheet
      ref={sheet}
      pageSizing={false}
      accessibilityLabel={post.title}
      onDismiss={() => (isClosedByAction.current ? onCtaPress() : onDismiss())}
      headerRight={<QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={close} />}
      hero={
        <View style={{ aspectRatio: 1.5 }}>
          {/* Behind the video, which covers it once it plays. */}
          <ReportsPicture />
          {!!videoUrl && <LoopingVideo url={videoUrl} />}
        </View>
      }
      actions={
        <QelBottomSheet.ActionButton variant="primary" onPress={explore}>
          {post.cta}
        </QelBottomSheet.ActionButton>
      }
    >
      <View className="gap-2xs">
        <QelText role="heading" size="lg" weight="medium" className="text-center">
          {post.title}
        </QelText>
        {!!post.featuredText && (
          <QelText color="secondary" className="text-center">
            {post.featuredText}
          </QelText>
        )}
      </View>
    </QelBottomSheet>
  );
}
