namespace Eightfold;

/// <summary>Turns the attacker to its target, even if the target is behind it by now.</summary>
public sealed class Face : Cue
{
    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is { State.IsDead: false } aim) strike.Unit.SetPlayerFlip(aim.Position2D.X < strike.Unit.Position2D.X);
    }
}
