namespace Eightfold;

/// <summary>The unit turns to whom its strike is for, be he at its back by now.</summary>
public sealed class Face : Cue
{
    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is { State.IsDead: false } aim) strike.Unit.SetPlayerFlip(aim.Position2D.X < strike.Unit.Position2D.X);
    }
}
