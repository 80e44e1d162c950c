import { onScopeDispose, shallowReactive, watch, type Ref } from 'vue'
import { usePage, type Layer } from './page'

/**
 * Whatever opens over a page tells it here: while it is shown, back closes it before what was open already. Gives where
 * to draw it, as the control kit's popup takes it:
 *
 *   const layer = useLayer(show)
 *   <Popup v-model:show="show" v-bind="layer">
 */
export function useLayer(show: Ref<boolean>) {
  const { layers, surface } = usePage()
  const layer: Layer = { height: 2000, back: () => (show.value = false) }
  const place = shallowReactive({ teleport: surface.value, zIndex: 2000 })

  function leave() {
    const position = layers.indexOf(layer)
    if (position >= 0) layers.splice(position, 1)
  }

  function enter() {
    place.zIndex = layer.height = (layers.at(-1)?.height ?? 2000) + 1
    layers.push(layer)
  }

  watch(show, (open) => (open ? enter() : leave()), { immediate: true, flush: 'sync' })
  onScopeDispose(leave)
  return place
}
