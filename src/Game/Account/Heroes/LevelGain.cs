namespace Eightfold;

/// <summary>A hero has grown, or the account, which has no number.</summary>
public readonly record struct LevelGain(int? HeroId, int Before, int Now);
