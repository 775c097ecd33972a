namespace Eightfold;

/// <summary>DeraZududed's rings of light. After the last one she has to land first.</summary>
public sealed class Char8_AirAttack : BaseAirAttack
{
    public override bool Execute()
    {
        var isLast = IndexCombo == Steps.Count - 1;
        if (!Player.CanAirAtk || !base.Execute()) return false;
        Player.CanAirAtk = !isLast;
        return true;
    }
}
