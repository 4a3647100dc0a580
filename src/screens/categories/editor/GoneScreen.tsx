import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';

/** Takes the place of an editor when a partner has deleted what it was to edit. */
export const GoneScreen = ({ title, text }: { title: string; text: string }) => (
  <>
    <CloseBar title={title} />
    <Screen>
      <Empty icon="search" title={text} />
    </Screen>
  </>
);
