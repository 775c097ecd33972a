using System.Numerics;

namespace Eightfold;

/// <summary>While active, the hero follows the pressed mouse and does nothing else.</summary>
public sealed class HeroDrag : SceneComponent
{
    protected override void OnEveryFrame()
    {
        if (BattleDebugTools.Hero is not { } hero) return;
        // Requested in each frame, because the player may have switched heroes.
        hero.Statuses.Request(this, UnitStatus.InputBlocked | UnitStatus.Weightless | UnitStatus.Immovable);
        if (World.Input.Pointers is [{ IsDown: true } pointer, ..] && World.Painter.MainCamera.OrNull() is { } camera)
            hero.SetPosition(new Vector3(camera.FromScreen(pointer.Position), 0));
    }
}
