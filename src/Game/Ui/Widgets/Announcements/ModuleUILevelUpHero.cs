namespace Eightfold;

/// <summary>Announces the new levels of heroes, and a new account level from the same battle.</summary>
public sealed class ModuleUILevelUpHero : NewsPopup
{
    [FromTemplate] private HeroLevelUpRow[] Heroes { get; set; } = [];

    public int MaxHeroes => Heroes.Length;

    public void Show(IReadOnlyList<LevelGain> levelUps, LevelGain? accountLevelUp)
    {
        Announce(SoundType.LevelUpHero, null, "level_up", "", accountLevelUp is { } gain ? ModuleUILevelUpUser.Describe(gain.OldLevel, gain.NewLevel) : "");
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < levelUps.Count;
            if (i < levelUps.Count) Heroes[i].Show(levelUps[i].HeroId!.Value, levelUps[i].OldLevel, levelUps[i].NewLevel);
        }
    }
}
