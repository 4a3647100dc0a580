import { FlexWidget } from '@/platform/homeScreenWidgets';

/** What stands for "draw nothing": Android takes no empty tree. */
export const EmptyWidget = () => <FlexWidget />;
