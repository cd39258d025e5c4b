import React from 'react';
import type { Drawing } from './DrawnPhoto';
import { keepPhoto } from '@/platform/photoFiles.web';

/** The browser draws photo and strokes on a canvas that nobody sees. */
export class DrawnPhoto extends React.Component {
  async save({ photo, width, height, strokes, pad }: Drawing): Promise<string> {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const pen = canvas.getContext('2d');
    if (!pen) throw new Error('The browser has no canvas');
    if (photo) {
      const image = new Image();
      image.src = photo;
      await image.decode();
      pen.drawImage(image, 0, 0, width, height);
    } else {
      pen.fillStyle = '#FFFFFF';
      pen.fillRect(0, 0, width, height);
    }
    pen.scale(width / pad.width, height / pad.height);
    pen.lineCap = 'round';
    pen.lineJoin = 'round';
    for (const { path, colour, width: thickness } of strokes) {
      pen.strokeStyle = colour;
      pen.lineWidth = thickness;
      pen.stroke(new Path2D(path));
    }
    const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
    if (!content) throw new Error('The picture could not be written');
    const address = URL.createObjectURL(content);
    try {
      return await keepPhoto(address);
    } finally {
      URL.revokeObjectURL(address);
    }
  }

  render() {
    return null;
  }
}
