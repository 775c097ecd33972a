namespace Eightfold;

/// <summary>Which grabs and pushes a hero is under already, so that they don't count twice.</summary>
public sealed class PlayerStateSpecial
{
    public bool IsAddedForceByBigguyAttack { get; set; }

    public bool IsAddedForceByExecutionerAttack { get; set; }

    public bool IsOnCrawlerAttack { get; set; }
}
