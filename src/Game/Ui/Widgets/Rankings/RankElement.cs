/*
 * Fills a reusable leaderboard row and opens the heroes of the player in it. RankBoard takes a
 * cell from its list and calls Show for an index, so Show has to reset whatever the previous entry
 * may have left behind. The player and ranking type stay in fields, which the click handler, added
 * in OnCreated, reads at the moment of the press.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Row of a leaderboard. A press shows the player's heroes.</summary>
public sealed class RankElement : ListCell
{
    private const int HighlightedRankCount = 3;

    private RankingRow _player = null!;
    private RankingType _rankingType;

    [FromTemplate] private Button Button { get; set; } = null!;

    /// <summary>Background of the local player's row.</summary>
    [FromTemplate] private SceneObject OwnRow { get; set; } = null!;

    /// <summary>Background of the rank, for the first three.</summary>
    [FromTemplate] private Image PlaceMark { get; set; } = null!;

    [FromTemplate] private Text Place { get; set; } = null!;
    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private Image Badge { get; set; } = null!;
    [FromTemplate] private Text PlayerName { get; set; } = null!;
    [FromTemplate] private Text Details { get; set; } = null!;
    [FromTemplate] private HeroPortraits Heroes { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <summary>
    /// Null if the row isn't a HeroRankingRow. The portraits are then hidden and the button is
    /// disabled, as it is for an empty list.
    /// </summary>
    private List<PlayerHero>? Team => (_player as HeroRankingRow)?.HeroList;

    public void Show(int rank, RankEntry entry, RankingType rankingType)
    {
        (_player, _rankingType) = (entry.Player, rankingType);
        // Null in the rows of other players, which then use the name and avatar of the entry.
        var localPlayer = _player.PlayerId == NetworkController.ConnectionHandler?.PlayerId ? DataAccountPlayer.PlayerBasicInfo : null;
        OwnRow.ActiveSelf = localPlayer is not null;
        PlaceMark.Object.ActiveSelf = rank <= HighlightedRankCount;
        // Ranks 1 to 3 load place_1 to place_3. From 4 on the mark is hidden, so its old sprite
        // may stay.
        if (rank <= HighlightedRankCount) PlaceMark.Sprite = World.Assets.Sprite($"ranking/place_{rank}");
        Place.Content = rank.ToString(CultureInfo.InvariantCulture);
        Place.Color = rank <= HighlightedRankCount ? Color.Hex("#3A2010") : TextColors.Secondary;
        // The leaderboard may contain an old name and avatar of the local player.
        Avatar.Sprite = IconHelper.GetAvatar(localPlayer?.AvatarId ?? _player.AvatarId);
        // Escaped here, because the click handler passes this text on to Open, which expects an
        // escaped name.
        PlayerName.Content = RichText.Escape(localPlayer?.Name ?? _player.PlayerName);
        PlayerName.Color = localPlayer is null ? TextColors.Primary : TextColors.Gold;
        Details.Object.ActiveSelf = entry.Details.Length > 0;
        Details.Content = entry.Details;
        Badge.Object.ActiveSelf = entry.Badge is not null;
        Badge.Sprite = entry.Badge;
        Heroes.Show(Team);
        Value.Content = entry.Value;
        Button.Interactable = Team is { Count: > 0 };
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        // Copied, because the row may show another player when the response arrives.
        var (team, name, id) = (Team, PlayerName.Content, _player.PlayerId);
        // The team from the row is used only if the answer is null; an empty answer is kept, and
        // Open then shows nothing.
        RankingHandler.RequestHeroes(_rankingType, id, heroes => ModuleUIPreviewUserInfo.Open(heroes ?? team, name, id));
    });
}
