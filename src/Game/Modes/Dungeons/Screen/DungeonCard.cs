namespace Eightfold;

/// <summary>Card of a daily dungeon at one difficulty, with the buttons to fight and to skip the battle.</summary>
public sealed class DungeonCard : SceneComponent
{
    private static readonly Color LitColor = Color.Hex("#FF6B6B"), DarkColor = Color.Hex("#2A3146");

    private DailyDungeonData _dungeon = null!;
    private DungeonDifficulty _difficulty = null!;

    /// <summary>Whether a request to start or skip a battle is pending.</summary>
    private static bool _isRequestPending;

    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private EnemyLineup Enemies { get; set; } = null!;

    /// <summary>Name of the difficulty.</summary>
    [FromTemplate] private new Text Name { get; set; } = null!;

    [FromTemplate] private Image[] DifficultyIcons { get; set; } = [];

    /// <summary>Rewards of the dungeon at this difficulty.</summary>
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Recommended combat power, and that of the team.</summary>
    [FromTemplate] private Text Power { get; set; } = null!;

    [FromTemplate] private Button FightButton { get; set; } = null!;

    [FromTemplate] private Image FightButtonImage { get; set; } = null!;

    /// <summary>Sprites of the fight button while it is hovered or pressed.</summary>
    [FromTemplate] private StateSprites FightButtonSprites { get; set; } = null!;

    [FromTemplate] private Text[] FightButtonLabels { get; set; } = [];

    [FromTemplate] private ModuleItemMoney Cost { get; set; } = null!;
    /// <summary>Replaces the price on the fight button if the player has no ticket.</summary>
    [FromTemplate] private SceneObject AdOffer { get; set; } = null!;
    [FromTemplate] private Button SkipButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] SkipCosts { get; set; } = [];
    [FromTemplate] private SceneObject Locked { get; set; } = null!;
    [FromTemplate] private Text LockDescription { get; set; } = null!;

    private bool HasTicket => ResourcesUtil.Instance.CanAfford(_dungeon.Cost);

    /// <param name="power">Text with the recommended and the team's combat power.</param>
    /// <param name="isRecommended">Whether this is the most rewarding difficulty that the team can win. Its fight button is highlighted.</param>
    public void Show(DailyDungeonData dungeon, DungeonDifficulty difficulty, string power, bool isRecommended)
    {
        (_dungeon, _difficulty) = (dungeon, difficulty);
        Banner.Sprite = World.Assets.Sprite($"{difficulty.BannerName}_{(int)difficulty.Difficulty}");
        Name.Content = UtilityGame.GetDifficultyName(difficulty.Difficulty);
        for (var i = 0; i < DifficultyIcons.Length; i++) DifficultyIcons[i].Color = i < (int)difficulty.Difficulty ? LitColor : DarkColor;
        Rewards.ShowRewards(RewardHelper.AddVipBonus(difficulty.Rewards));
        Power.Content = power;
        Cost.SetMoney(dungeon.Cost);
        Enemies.Show(AssetPaths.DungeonSpawn.Get(dungeon.Id, (int)difficulty.Difficulty)!.EnemyIds);
        ShowAvailability();
        SetHighlighted(isRecommended);
    }

    protected override void OnCreated()
    {
        FightButton.Clicked.Add(_ => OnClickFight());
        SkipButton.Clicked.Add(_ => OnclickSkip());
    }

    protected override void OnActivated() => _isRequestPending = false;

    private void ShowAvailability()
    {
        var (maxDifficulty, difficulty) = (DataAccountPlayer.PlayerDailyDungeon?.GetMaxDifficulty(_dungeon.Id) ?? 1, (int)_difficulty.Difficulty);
        Locked.ActiveSelf = difficulty > maxDifficulty;
        // A locked difficulty shows its unlock condition instead of the button.
        FightButton.Object.ActiveSelf = difficulty <= maxDifficulty;
        LockDescription.Content = (difficulty == 2 ? "pass_normal_mode" : "pass_hard_mode").Localize();
        Cost.Object.ActiveSelf = HasTicket;
        AdOffer.ActiveSelf = !HasTicket;
        // Without a ticket, the button opens the offer to earn one by watching an ad.
        FightButton.Interactable = HasTicket || DungeonBattles.ClaimAdTicket(PlayerContext.Local, _dungeon.Id).IsPossible;
        SkipButton.Object.ActiveSelf = difficulty < maxDifficulty;
        SkipButton.Interactable = HasTicket;
        ModuleItemMoney.ShowAll(SkipCosts, _dungeon.CostToSkip);
    }

    private void SetHighlighted(bool isHighlighted)
    {
        var name = isHighlighted ? "common/button_gold" : "common/button_plain";
        FightButton.IsDefault = isHighlighted;
        FightButtonImage.Sprite = World.Assets.Sprite(name);
        (FightButtonSprites.Hovered, FightButtonSprites.Pressed) = (World.Assets.Sprite(name + "_hover"), World.Assets.Sprite(name + "_pressed"));
        foreach (var label in FightButtonLabels) label.Color = isHighlighted ? TextColors.OnGold : TextColors.Primary;
    }

    private void OnClickFight()
    {
        if (_isRequestPending) return;
        if (!HasTicket)
        {
            ModuleUIAdsDungeon.Offer(_dungeon);
            return;
        }
        _isRequestPending = true;
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        var (dungeon, difficulty) = (_dungeon.Id, _difficulty.Difficulty);
        DailyDungeonHandler.StartDailyDungeon(dungeon, difficulty, battleId =>
        {
            SessionActivity.HasPlayedDailyDungeon = true;
            MapLevelManager.Instance.StartDungeon(dungeon, difficulty, battleId);
        }, refused: () => _isRequestPending = false);
    }

    private void OnclickSkip()
    {
        if (_isRequestPending) return;
        if (Array.Find(_dungeon.CostToSkip, cost => !ResourcesUtil.Instance.CanAfford(cost)) is { Value: > 0 } missing)
        {
            Toasts.Show(ItemTexts.GetNotEnoughMessage(missing.MoneyType));
            return;
        }
        _isRequestPending = true;
        DailyDungeonHandler.SkipDailyDungeon(_dungeon.Id, _difficulty.Difficulty,
            DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.DailyDungeon).ConvertAll(hero => hero.HeroId), () => _isRequestPending = false);
    }
}
