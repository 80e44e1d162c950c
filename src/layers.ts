import { onScopeDispose, shallowReactive, watch } from 'vue'
import { usePage, type Layer } from './page'

/**
 * Whatever opens over a page tells it here: while `isOpen` holds, back closes this layer before those that were open
 * already. Gives where to draw it, as the control kit's popup takes it:
 *
 *   const layer = useLayer(() => show.value, () => (show.value = false))
 *   <Popup v-model:show="show" v-bind="layer">
 */
export function useLayer(isOpen: () => boolean, close: () => void) {
  const { layers, surface } = usePage()
  const layer: Layer = { height: 2000, back: close }
  const place = shallowReactive({ teleport: surface.value, zIndex: 2000 })

  function leave() {
    const position = layers.indexOf(layer)
    if (position >= 0) layers.splice(position, 1)
  }

  function enter() {
    place.zIndex = layer.height = (layers.at(-1)?.height ?? 2000) + 1
    layers.push(layer)
  }

  watch(isOpen, (open) => (open ? enter() : leave()), { immediate: true, flush: 'sync' })
  onScopeDispose(leave)
  return place
}
