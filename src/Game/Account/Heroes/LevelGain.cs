namespace Eightfold;

/// <summary>Level-up of a hero, or of the account if <paramref name="HeroId"/> is null.</summary>
public readonly record struct LevelGain(int? HeroId, int OldLevel, int NewLevel);
