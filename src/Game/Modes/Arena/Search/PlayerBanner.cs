namespace Eightfold;

/// <summary>Banner of a player in the opponent search: avatar, rank, rating and combat power. Clicking the avatar shows the heroes.</summary>
public sealed class PlayerBanner : SceneComponent
{
    private CompactPlayerInfo? _player;

    /// <summary>Edge of the banner, in the colour of the player's rank.</summary>
    [FromTemplate] private Image Edge { get; set; } = null!;

    [FromTemplate] private SceneObject FindingText { get; set; } = null!;
    [FromTemplate] private SceneObject PlayerDetails { get; set; } = null!;
    [FromTemplate] private Image AvatarIcon { get; set; } = null!;
    [FromTemplate] private Image RankIcon { get; set; } = null!;
    [FromTemplate] private Button AvatarButton { get; set; } = null!;
    [FromTemplate] private Text PlayerName { get; set; } = null!;
    [FromTemplate] private Text Rank { get; set; } = null!;
    [FromTemplate] private Text CombatPowerValue { get; set; } = null!;
    [FromTemplate] private Text EloValue { get; set; } = null!;

    /// <summary>Shows that the search for an opponent is running.</summary>
    public void ShowSearch()
    {
        FindingText.ActiveSelf = true;
        PlayerDetails.ActiveSelf = false;
        Edge.Color = Color.Hex("#A9B4CE");
    }

    public void Show(ArenaOpponentInfo player)
    {
        _player = player;
        FindingText.ActiveSelf = false;
        PlayerDetails.ActiveSelf = true;
        AvatarIcon.Sprite = IconHelper.GetAvatar(player.AvatarId);
        PlayerName.Content = RichText.Escape(player.PlayerName);
        CombatPowerValue.Content = player.GetCombatPower().Format();
        EloValue.Content = Math.Max(0, player.Elo).Format();
        if (ArenaRankDisplay.GetRank(player.Elo) is not { } rank) return;
        var badgeIndex = ArenaRankDisplay.GetBadgeIndex(player.PlayerId, player.Elo);
        (RankIcon.Sprite, Rank.Content, Rank.Color, Edge.Color) = (rank.GetBadge(badgeIndex), rank.GetName(badgeIndex), rank.GetColor(), rank.GetColor());
    }

    protected override void OnCreated() =>
        AvatarButton.Clicked.Add(_ => ModuleUIPreviewUserInfo.Open(_player?.Heroes, PlayerName.Content, _player?.PlayerId ?? 0));
}
