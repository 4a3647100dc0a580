/*
 * Draws the current cover screen, if there is one, above everything else, and announces its
 * appearance itself. The id serves as the key, so another cover mounts afresh instead of
 * inheriting the state of the last.
 */
import { useEffect } from 'react';
import { AboveAll } from '@/platform/AboveAll';
import { emit } from '../events';
import { getItem } from '../items';
import { useCoverId } from '../overlays';
import { ScreenBody } from './StackView';

function CoverScreen({ id }: { id: string }) {
  // The screens beneath don't hear of it: they neither leave nor return.
  useEffect(() => {
    const { name, passProps = {} } = getItem(id) ?? {};
    if (name) emit('didAppear', { componentId: id, componentName: name, passProps });
  }, [id]);

  return (
    <AboveAll>
      <ScreenBody id={id} />
    </AboveAll>
  );
}

export function Cover() {
  const id = useCoverId();
  return id ? <CoverScreen key={id} id={id} /> : null;
}
