namespace Eightfold;

/// <summary>Announces the new levels of heroes, and a new account level from the same battle.</summary>
public sealed class ModuleUILevelUpHero : NewsPopup
{
    [FromTemplate] private GrownHero[] Heroes { get; set; } = [];

    public int Room => Heroes.Length;

    public void Show(IReadOnlyList<LevelGain> grown, LevelGain? account)
    {
        Tell(TypeSoundSE.LevelUpHero, null, "level_up", "", account is { } gain ? ModuleUILevelUpUser.Describe(gain.Before, gain.Now) : "");
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < grown.Count;
            if (i < grown.Count) Heroes[i].Show(grown[i].HeroId!.Value, grown[i].Before, grown[i].Now);
        }
    }
}
