namespace Eightfold;

/// <summary>Vuru's combo ends in a spin out of which he can strike the other way.</summary>
public sealed class Char0_Attack : BaseAttack
{
    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry || name != "start_rotate") return;
        // Half a push of the stick isn't meant.
        var wish = Player.InputHandler.MoveInput;
        if (MathF.Abs(wish) == 1) Player.SetPlayerFlip(wish < 0);
    }
}
