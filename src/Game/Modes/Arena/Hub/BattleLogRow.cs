namespace Eightfold;

/// <summary>Row of the battle log: opponent, result and rating change. Offers one attempt at revenge for a defeat.</summary>
public sealed class BattleLogRow : SceneComponent
{
    private ArenaBattleRecord _battle = null!;

    /// <summary>Edge of the row, in the colour of the result.</summary>
    [FromTemplate] private Image Edge { get; set; } = null!;
    [FromTemplate] private Image ResultTint { get; set; } = null!;
    /// <summary>Tells whether the player attacked or defended.</summary>
    [FromTemplate] private Image SideIcon { get; set; } = null!;
    [FromTemplate] private Text ResultText { get; set; } = null!;
    [FromTemplate] private Text SideText { get; set; } = null!;
    [FromTemplate] private Image AvatarPlayer { get; set; } = null!;
    [FromTemplate] private Text NameTxt { get; set; } = null!;
    [FromTemplate] private Text EloTxt { get; set; } = null!;
    [FromTemplate] private HeroPortraits Heroes { get; set; } = null!;
    [FromTemplate] private Button HeroesButton { get; set; } = null!;
    [FromTemplate] private Button RevengeButton { get; set; } = null!;

    private static long OwnPlayerId => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    /// <param name="allBattles">All battles of the log. Only one battle per opponent offers revenge.</param>
    public void Show(ArenaBattleRecord battle, List<ArenaBattleRecord> allBattles)
    {
        _battle = battle;
        var (opponent, isAttacker, isWon) = (battle.OtherPlayerInfo!, battle.AttackerId == OwnPlayerId, battle.IsWonBy(OwnPlayerId));
        var color = isWon ? TextColors.Good : TextColors.Bad;
        (Edge.Color, ResultTint.Color, ResultText.Color) = (color, color.Fade(0.2f), color);
        SideIcon.Sprite = World.Assets.Sprite(isAttacker ? "common/icon_sword" : "common/icon_armour");
        ResultText.Key = isWon ? "battle_won" : "battle_lost";
        SideText.Key = isAttacker ? "battle_attack" : "battle_defence";
        AvatarPlayer.Sprite = IconHelper.GetAvatar(opponent.AvatarId);
        NameTxt.Content = RichText.Escape(opponent.PlayerName);
        EloTxt.Content = $"{FormatElo(isAttacker, isWon)}{TimeHelper.ToTimeAgoString(Math.Max(0, GameManager.GetCurrentTime() - battle.CreatedTime))}";
        Heroes.Show(opponent.Heroes);
        RevengeButton.Object.ActiveSelf = battle == ArenaBattleRecord.FindBattleToAvenge(allBattles, OwnPlayerId, opponent.PlayerId);
    }

    protected override void OnCreated()
    {
        HeroesButton.Clicked.Add(_ => ModuleUIPreviewUserInfo.Open(_battle.OtherPlayerInfo?.Heroes, NameTxt.Content, _battle.OtherPlayerInfo?.PlayerId ?? 0));
        RevengeButton.Clicked.Add(_ =>
        {
            if (ResourcesUtil.Instance.CanAfford(new Money(MoneyType.PVPTicket, 1))) ArenaHandler.TakeRevenge(_battle);
            else ArenaTickets.Offer();
        });
    }

    /// <summary>Formats the player's rating after the battle and its change. Empty for a lost defence.</summary>
    private string FormatElo(bool isAttacker, bool isWon)
    {
        if (!isAttacker && !isWon) return "";
        var (before, change) = (isAttacker ? _battle.AttackerElo : _battle.DefenderElo, isWon ? _battle.EloChange : -_battle.EloChange);
        return $"<color={TextColors.Primary}>{(before + change).Format()}</color> "
            + $"<color={(isWon ? TextColors.Good : TextColors.Bad)}>{(isWon ? "+" : "−")}{_battle.EloChange}</color>   ";
    }
}
