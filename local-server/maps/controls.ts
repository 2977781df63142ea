import { paint, type MapSheet } from './map-sheet';

/** A button or a display in a corner of the map. */
export interface Control {
  corner: 'TL' | 'TR' | 'BL' | 'BR';
  fill(corner: HTMLElement, sheet: MapSheet): void;
}

/** The corners have the real service's class names, because pages use these names to move the controls. */
export function addControl(sheet: MapSheet, { corner, fill }: Control): void {
  const className = `anchor${corner}`;
  let element = sheet.box.querySelector<HTMLElement>(`.${className}`);
  if (!element) {
    element = document.createElement('div');
    element.className = className;
    const [down, across] = [corner[0] === 'T' ? 'top' : 'bottom', corner[1] === 'L' ? 'left' : 'right'];
    element.style.cssText = `position: absolute; z-index: 1; ${down}: 10px; ${across}: 10px; font: 12px sans-serif`;
    sheet.box.append(element);
  }
  fill(element, sheet);
}

const plate =
  'border: 0; border-radius: 8px; background: #fff; box-shadow: 0 1px 4px #0003; color: #333; text-align: center';

export function button(text: string, label: string, press: (self: HTMLElement) => void): HTMLElement {
  const element = document.createElement('button');
  element.type = 'button';
  element.textContent = text;
  // A button with a single sign needs `label` for screen readers. Other buttons show `label` as a tooltip.
  element[text.length > 1 ? 'title' : 'ariaLabel'] = label;
  element.style.cssText = `display: block; min-width: 40px; height: 40px; margin: 6px 0 0 auto; padding: 0 10px; ${plate}`;
  element.onclick = () => press(element);
  return element;
}

export const controls = {
  zoom: {
    corner: 'BR',
    fill: (corner, sheet) =>
      corner.append(
        button('＋', '放大', () => sheet.zoomBy(1)),
        button('－', '缩小', () => sheet.zoomBy(-1)),
      ),
  },

  /** Shows how many metres a bar on the screen stands for. */
  scale: {
    corner: 'BL',
    fill(corner, sheet) {
      const bar = document.createElement('div');
      bar.style.cssText =
        'border: solid #666; border-width: 0 1px 1px; color: #555; text-align: center; white-space: nowrap';
      corner.style.pointerEvents = 'none';
      corner.append(bar);
      sheet.onDrawn(({ scale }) => {
        const longest = 90 / scale;
        const digit = 10 ** Math.floor(Math.log10(longest));
        const metres = digit * [5, 2, 1].find((each) => each * digit <= longest)!;
        bar.style.width = `${metres * scale}px`;
        bar.textContent = metres < 1000 ? `${metres}米` : `${metres / 1000}公里`;
      });
    },
  },

  looks: {
    corner: 'TR',
    fill: (corner, sheet) =>
      corner.append(
        button('夜间', '夜间地图', (self) => {
          const dark = self.textContent === '夜间';
          sheet.look = dark ? 'night' : 'day';
          self.textContent = dark ? '白天' : '夜间';
          self.setAttribute('aria-label', `${self.textContent}地图`);
        }),
      ),
  },

  /** A small map of the surroundings, closed at first. */
  overview: {
    corner: 'BR',
    fill(corner, sheet) {
      const [width, height] = [130, 110];
      const canvas = document.createElement('canvas');
      canvas.hidden = true;
      canvas.style.cssText = `width: ${width}px; height: ${height}px; ${plate}`;
      const toggle = button('全图', '全图（鹰眼）', () => {
        canvas.hidden = !canvas.hidden;
        sheet.refresh();
      });
      corner.append(canvas, toggle);
      sheet.onDrawn(({ middle, scale }) => {
        if (!canvas.hidden) paint(canvas, { middle, scale: scale / 16, width, height });
      });
    },
  },
} satisfies Record<string, Control>;
