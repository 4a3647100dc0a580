import { compact } from 'es-toolkit';
import { useLayoutEffect } from 'react';
import { layer } from '../layer/commands';
import type { ComponentLayout } from '../layer/types';
import { useNavigationContext } from '../NavigationContext';
import { useNavigationButtonOptions, type NavBarButton } from './useNavigationButtonOptions';

type MaybeButton = NavBarButton | null | undefined | false;

export interface NavBarProps {
  title?: string;
  titleComponent?: ComponentLayout;
  /** Without one, the back or menu button stays; null leaves the place empty. */
  left?: MaybeButton;
  /** Up to three. They replace all that was there, a modal's close button too. */
  right?: MaybeButton | MaybeButton[];
}

const CLOSER_TOGETHER = { iconInsets: { left: 0, right: 0 } };

/** Draws nothing itself: it keeps the top bar of its screen in step with its props. */
export function NavBar({ title, titleComponent, left, right }: NavBarProps) {
  const { componentId } = useNavigationContext();
  const rights = Array.isArray(right) ? right : [right];
  const leftButton = useNavigationButtonOptions(left);
  const isLeftEmpty = left === null;
  const first = useNavigationButtonOptions(rights[0]);
  const second = useNavigationButtonOptions(rights[1], CLOSER_TOGETHER);
  const third = useNavigationButtonOptions(rights[2], CLOSER_TOGETHER);

  useLayoutEffect(() => {
    layer.mergeOptions(componentId, {
      topBar: {
        title: { text: title, component: titleComponent },
        leftButtons: isLeftEmpty ? [] : leftButton && [leftButton],
        rightButtons: compact([first, second, third]),
      },
    });
  }, [componentId, title, titleComponent, leftButton, isLeftEmpty, first, second, third]);

  return null;
}
