import { View } from 'react-native';
import { Text } from '@/components/kit/text/Text';
import { cn } from '@/theme/classNames';
import { BarIconButton } from '../../bars/BarIconButton';
import { layer } from '../commands';
import { readTree } from '../container';
import { useOptions } from '../items';
import { pathTo, popTarget } from '../tree';
import type { LayerColor, Options, TopBarButton } from '../types';
import { BarButtons } from './BarButtons';
import { BarElement } from './Host';
import { useLayerColor } from './useLayerColor';

const isWayOut = ({ icon, text = '' }: TopBarButton) => icon === 'x' || /^(cancel|close)$/i.test(text);

/** Back; or, since not every sheet can be swiped away, the close button of a modal that has lost its own. */
export function findWayBack(id: string, { topBar = {}, modal }: Options) {
  const tree = readTree();
  if (popTarget(tree, id)) return topBar.backButton?.visible === false ? undefined : 'back';
  const page = pathTo(tree, id)[0]?.route;
  const isModal = page !== undefined && page !== tree?.routes[0];
  return isModal && modal?.swipeToDismiss !== false && !topBar.rightButtons?.some(isWayOut) ? 'close' : undefined;
}

export function CloseButton({ id, tint }: { id: string; tint?: LayerColor }) {
  return <BarIconButton icon="x" color={useLayerColor()(tint)} onPress={() => layer.dismissModal(id)} />;
}

/** The browser's top bar. It follows its own screen's options, so a change redraws this bar alone. */
export function Bar({ id }: { id: string }) {
  return <BarView id={id} options={useOptions(id)} />;
}

export function BarView({ id, options }: { id: string; options: Options }) {
  const color = useLayerColor();
  const { visible, drawBehind, noBorder, background, title = {}, ...bar } = options.topBar ?? {};
  if (visible === false) return null;

  const fills = (title.component?.alignment ?? title.alignment) === 'fill';
  // Equal sides keep the title centred; a long title gives way before a button does.
  const side = cn('min-w-max flex-row items-center', !fills && 'flex-1');
  // An empty list says that the screen has a way out of its own.
  const wayBack = bar.leftButtons ? undefined : findWayBack(id, options);
  const closeButton = wayBack === 'close' && <CloseButton id={id} tint={bar.backButton?.color} />;
  // Where every other modal has it, unless something else stands there.
  const closesRight = !!closeButton && !bar.rightButtons?.length;
  // These two are drawn narrower than the other icons, and would stand in from the page's margin.
  const hasBackArrow = !bar.leftButtons?.length;
  const hasCloseButton = closesRight || bar.rightButtons?.at(-1)?.icon === 'x';
  return (
    <View
      className={cn(
        'z-10 h-14 flex-row items-center gap-2xs px-2xs',
        drawBehind && 'absolute inset-x-0 top-0',
        !noBorder && 'border-b border-divider-primary',
      )}
      style={{ backgroundColor: color(background?.color) }}
    >
      <View className={cn(side, hasBackArrow && '-ml-0.5')}>
        <BarButtons buttons={bar.leftButtons} screenId={id} tint={bar.leftButtonColor} />
        {wayBack === 'back' && (
          <BarIconButton
            icon={bar.backButton?.icon ?? 'arrow-left'}
            color={color(bar.backButton?.color)}
            aria-label="Back"
            onPress={() => layer.pop(id)}
          />
        )}
        {!closesRight && closeButton}
      </View>
      <View className={fills ? 'flex-1' : 'shrink'}>
        {title.component ? (
          <BarElement layout={title.component} />
        ) : (
          !!title.text && (
            <Text
              role="heading"
              lines={1}
              color={color(title.color)}
              style={{ fontFamily: title.fontFamily, fontSize: title.fontSize }}
            >
              {title.text}
            </Text>
          )
        )}
      </View>
      <View className={cn(side, 'justify-end', hasCloseButton && '-mr-0.75')}>
        <BarButtons buttons={bar.rightButtons} screenId={id} tint={bar.rightButtonColor} />
        {closesRight && closeButton}
      </View>
    </View>
  );
}
