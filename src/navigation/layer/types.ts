import type { IconName } from '@/components/kit/media/Icon';
import type { LiteralColor } from '@/theme/colors';

export type Props = Record<string, unknown>;

/** The layer draws the member that matches the appearance in force, so options outlive a change of theme. */
export interface ColorPair {
  light: LiteralColor;
  dark: LiteralColor;
}
export type LayerColor = LiteralColor | ColorPair;

export interface TopBarButton {
  id: string;
  text?: string;
  icon?: IconName;
  /** What a screen reader says; by default the text, or the usual meaning of the icon. */
  accessibilityLabel?: string;
  color?: LayerColor;
  enabled?: boolean;
  fontFamily?: string;
  fontSize?: number;
  iconInsets?: { left?: number; right?: number };
  component?: ComponentLayout;
  testID?: string;
}

export interface TopBarOptions {
  visible?: boolean;
  /** The content reaches under the bar. */
  drawBehind?: boolean;
  noBorder?: boolean;
  background?: { color?: LayerColor };
  title?: {
    text?: string;
    component?: ComponentLayout;
    color?: LayerColor;
    fontFamily?: string;
    fontSize?: number;
    alignment?: 'center' | 'fill';
  };
  backButton?: { visible?: boolean; color?: LayerColor; icon?: IconName };
  /** Left buttons take the place of the back button. */
  leftButtons?: TopBarButton[];
  rightButtons?: TopBarButton[];
  leftButtonColor?: LayerColor;
  rightButtonColor?: LayerColor;
}

interface BottomTabOptions {
  text?: string;
  icon?: IconName;
  textColor?: LayerColor;
  iconColor?: LayerColor;
  selectedTextColor?: LayerColor;
  selectedIconColor?: LayerColor;
  fontFamily?: string;
  fontSize?: number;
  /** Pressing the selected tab returns its stack to the first screen. */
  popToRoot?: boolean;
}

export type ModalPresentationStyle = 'formSheet' | 'pageSheet' | 'fullScreen';
export type StatusBarStyle = 'light' | 'dark';

/** `currentTabIndex` and the side menu's `visible` are orders: they are carried out each time and never stored. */
export interface Options {
  topBar?: TopBarOptions;
  bottomTab?: BottomTabOptions;
  bottomTabs?: { visible?: boolean; currentTabIndex?: number; backgroundColor?: LayerColor; borderColor?: LayerColor };
  sideMenu?: { left?: { visible?: boolean; enabled?: boolean } };
  splitView?: { displayMode?: 'visible' | 'hidden'; maxWidth?: number };
  statusBar?: { visible?: boolean; drawBehind?: boolean; style?: StatusBarStyle; backgroundColor?: LayerColor };
  layout?: {
    backgroundColor?: LayerColor;
    componentBackgroundColor?: LayerColor;
    orientation?: ('portrait' | 'landscape')[];
  };
  modal?: {
    swipeToDismiss?: boolean;
    /** What a screen reader calls the modal, in place of the top bar's title. */
    label?: string;
    /** In place of the height that its presentation style has. Only the browser follows it. */
    height?: number;
    /** Neither a swipe nor a click beside the modal closes it. */
    hasChanges?: boolean;
  };
  modalPresentationStyle?: ModalPresentationStyle;
  /** Android's back button; in a browser, Escape and Back. */
  hardwareBack?: { popStackOnPress?: boolean; dismissModalOnPress?: boolean };
  popGesture?: boolean;
  /** Puts the keyboard away when the screen leaves. */
  blurOnUnmount?: boolean;
  overlay?: { interceptTouchOutside?: boolean };
  animations?: { setStackRoot?: { enabled?: boolean } };
}

export interface ComponentLayout {
  id?: string;
  name: string;
  passProps?: Props;
  options?: Options;
  alignment?: 'center' | 'fill';
}

export interface StackLayout {
  id?: string;
  children: Layout[];
  options?: Options;
}

export interface TabsLayout {
  id?: string;
  children: { stack: StackLayout }[];
  options?: Options;
}

export interface SideMenuLayout {
  id?: string;
  left: { component: ComponentLayout };
  center: Layout;
  options?: Options;
}

export interface SplitViewLayout {
  id?: string;
  master: { stack: StackLayout };
  detail: { stack: StackLayout };
  options?: Options;
}

/** Exactly one of the fields is set. */
export interface Layout {
  component?: ComponentLayout;
  stack?: StackLayout;
  bottomTabs?: TabsLayout;
  sideMenu?: SideMenuLayout;
  splitView?: SplitViewLayout;
}

export const CommandName = {
  SetRoot: 'setRoot',
  Push: 'push',
  SetStackRoot: 'setStackRoot',
  ShowModal: 'showModal',
  ShowOverlay: 'showOverlay',
} as const;
export type CommandName = (typeof CommandName)[keyof typeof CommandName];

export interface AppearEvent {
  componentId: string;
  componentName: string;
  passProps: Props;
}

export interface LayerEvents {
  willAppear: AppearEvent;
  didAppear: AppearEvent;
  didDisappear: { componentId: string; componentName: string };
  /** A screen that is already in view has only now got its body. */
  didLoadInView: { componentId: string };
  modalDismissed: { componentId: string };
  buttonPressed: { buttonId: string; componentId: string };
  tabSelected: { index: number };
  /** The tab that is in front, whose first screen this is, with nothing above it. */
  tabPressedAgain: { componentId: string };
}
