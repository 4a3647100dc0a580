/*
 * Shows a net worth milestone and shares it as a picture. The chosen colour and the hidden dollar
 * amounts live here, because two views need them: the visible body, which changes them, and the
 * share card beneath it, which is captured. Sharing takes the picture first and then opens the
 * share step with a message.
 */
import { useRef, useState, type ComponentRef } from 'react';
import { View } from 'react-native';
import { errorAlert } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { externalUrls } from '@/lib/links/externalUrls';
import { sharePicture, takePicture } from '@/platform/sharePicture';
import { MilestoneCardBody } from './MilestoneCardBody';
import {
  buildMilestoneShareMessage,
  getNetWorthMilestoneCardContent,
  supportsDollarAmountToggle,
  type MilestoneEventData,
} from './milestoneContent';
import { DEFAULT_MILESTONE_COLOR } from './milestoneLook';
import { MilestoneShareCard } from './MilestoneShareCard';

const MILESTONE_SHARE_SOURCE = 'milestone_message';

/**
 * Built once when the module loads, as nothing in it depends on the milestone.
 */
const SHARE_MESSAGE = buildMilestoneShareMessage(`${externalUrls.downloadQuorvan}?source=${MILESTONE_SHARE_SOURCE}`);

export function MilestoneCard({ eventData, onDismiss }: { eventData: MilestoneEventData; onDismiss: () => void }) {
  const [selectedColor, setSelectedColor] = useState(DEFAULT_MILESTONE_COLOR);
  const [dollarAmountsHidden, setDollarAmountsHidden] = useState(false);
  // One content object feeds both the screen and the picture, so amounts hidden on the screen are
  // hidden in what is shared as well.
  const content = getNetWorthMilestoneCardContent(eventData, { dollarAmountsHidden });

  const shareCard = useRef<ComponentRef<typeof View>>(null);
  // The picture must be finished before it can be shared, hence the nested await. A failure in
  // either step rejects share, and the button's handler shows it as an alert.
  const [isSharing, share] = useLoading(async () => {
    await sharePicture(await takePicture(shareCard.current, 'quorvan-milestone'), { message: SHARE_MESSAGE });
  });

  return (
    <View className="flex-1">
      {/* Only what is drawn can be captured, so the picture lies ready under the screen. */}
      <View aria-hidden className="absolute inset-0 overflow-hidden">
        <MilestoneShareCard ref={shareCard} content={content} selectedColor={selectedColor} />
      </View>
      <MilestoneCardBody
        content={content}
        isSharing={isSharing}
        onShare={() => void share().catch(errorAlert)}
        onDismiss={onDismiss}
        showDollarToggle={supportsDollarAmountToggle(eventData)}
        dollarAmountsHidden={dollarAmountsHidden}
        onToggleDollarAmounts={setDollarAmountsHidden}
        selectedColor={selectedColor}
        onSelectColor={setSelectedColor}
      />
    </View>
  );
}
