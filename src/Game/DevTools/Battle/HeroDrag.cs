using System.Numerics;

namespace Eightfold;

/// <summary>As long as it is on, the hero does nothing but follow the pressed mouse.</summary>
public sealed class HeroDrag : SceneComponent
{
    protected override void OnEveryFrame()
    {
        if (BattleTools.Hero is not { } hero) return;
        // Anew each time: another one may have come.
        hero.Holds.Request(this, Hold.Deaf | Hold.Weightless | Hold.Still);
        if (World.Input.Pointers is [{ IsDown: true } pointer, ..] && World.Painter.MainCamera.OrNull() is { } camera)
            hero.SetPosition(new Vector3(camera.FromScreen(pointer.Position), 0));
    }
}
