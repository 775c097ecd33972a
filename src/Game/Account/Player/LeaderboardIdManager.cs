namespace Eightfold;

/// <summary>What the boards are called where the player is signed in. Each store's build has names of its own, in the template.</summary>
public sealed class LeaderboardIdManager : SingletonMonoDontDestroy<LeaderboardIdManager>
{
    public string ScoreRank { get; set; } = "";
    public string PumpkinRank { get; set; } = "";
    public string SurvivalRank { get; set; } = "";
}
