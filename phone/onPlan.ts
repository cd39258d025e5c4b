import type { Phone } from './phone';

/** Taps the middle of a room on the plan. The plan picture begins 28 points below the upper edge. */
export async function tapRoom(phone: Phone, planId: number, room: string): Promise<void> {
  const plan = phone.server.world.plan(planId);
  const { pos_x, pos_y } = plan.locations.find(({ name }) => name === room)!;
  await phone.gesture('plan', 'onTap', ({ size }: { size: { width: number; height: number } }) => ({
    x: (size.width * pos_x) / plan.width,
    y: 28 + ((size.height - 28) * pos_y) / plan.height,
  }));
}
