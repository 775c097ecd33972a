using System.Numerics;

namespace Eightfold;

/// <summary>Animates how a duel changes a player's rating, and the rank if it changes too.</summary>
public sealed class EloChangeDisplay : SceneComponent
{
    private const float CountUpSeconds = 0.8f;

    [FromTemplate] private Image HeroIconImage { get; set; } = null!;
    [FromTemplate] private Text NameTxt { get; set; } = null!;
    [FromTemplate] private Text EloTxt { get; set; } = null!;
    [FromTemplate] private Text ChangeTxt { get; set; } = null!;
    [FromTemplate] private Image RankIcon { get; set; } = null!;
    [FromTemplate] private Text RankTxt { get; set; } = null!;

    /// <summary>Effect for reaching a higher rank.</summary>
    [FromTemplate] private ParticleEmitter RankUpEffect { get; set; } = null!;

    private long _playerId;
    private ArenaRewardTier? _shownRank;

    /// <param name="change">Rating points gained, or lost if negative.</param>
    public void ShowChange(int heroId, long elo, int change, string name, long playerId)
    {
        _playerId = playerId;
        HeroIconImage.Sprite = HeroProfile.Of(heroId).SquareIcon;
        NameTxt.Content = RichText.Escape(name);
        ChangeTxt.Content = change >= 0 ? $"+{change}" : $"−{-change}";
        ChangeTxt.Color = change >= 0 ? TextColors.Good : TextColors.Bad;
        ShowRank(elo);
        Object.AnimateNumber(elo, Math.Max(0, elo + change), CountUpSeconds, points => ShowPoints((long)MathF.Round(points), isRising: change > 0))
            .InRealTime().Delay(0.4f);
    }

    private void ShowPoints(long points, bool isRising)
    {
        EloTxt.Content = points.Format();
        if (!ShowRank(points)) return;
        RankIcon.Transform.ScaleTo(new Vector3(1), 0.35f).From(new Vector3(isRising ? 2.2f : 0.4f)).InRealTime();
        if (!isRising) return;
        RankUpEffect.Restart();
        // The opponent can rise, too.
        if (_playerId == NetworkController.ConnectionHandler!.PlayerId) World.Sound.Play("ui/claim");
    }

    /// <returns>Whether the rank has changed. In the highest rank, a change of the badge counts too.</returns>
    private bool ShowRank(long points)
    {
        if (ArenaRankDisplay.GetRank(points) is not { } rank) return false;
        var badgeIndex = ArenaRankDisplay.PredictBadgeIndex(_playerId, points);
        if (rank.GetRewardTier(badgeIndex) == _shownRank) return false;
        _shownRank = rank.GetRewardTier(badgeIndex);
        (RankIcon.Sprite, RankTxt.Content, RankTxt.Color) = (rank.GetBadge(badgeIndex), rank.GetName(badgeIndex), rank.GetColor());
        return true;
    }
}
