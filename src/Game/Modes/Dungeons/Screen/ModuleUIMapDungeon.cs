/*
 * Shows one difficulty of a dungeon with its rewards, enemies and costs, and sends the requests to
 * fight or skip it. InitData must come first, because the click handlers and HasTicket read the
 * dungeon and element that it stores. It then calls ShowFoes, LoadDifficulty, which decides
 * between locked, playable and skippable, and Paint, which styles the fight button. The static
 * _isAsking is shared by all cards, so a pending request from one card blocks the buttons of the
 * others too.
 */
namespace Eightfold;

/// <summary>Card of a daily dungeon at one difficulty, with the buttons to fight and to skip the battle.</summary>
public sealed class ModuleUIMapDungeon : SceneComponent
{
    private const float ToastSeconds = 2, Scale = 62, Ceiling = 190;

    private static readonly Color Lit = Color.Hex("#FF6B6B"), Dark = Color.Hex("#2A3146");

    private DailyDungeonData _dungeon = null!;
    private DailyDungeonDataElement _element = null!;

    /// <summary>Whether a request to start or skip a battle is pending.</summary>
    private static bool _isAsking;

    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Skeleton[] Foes { get; set; } = [];
    [FromTemplate] private new Text Name { get; set; } = null!;
    [FromTemplate] private Image[] Sign { get; set; } = [];
    [FromTemplate] private ModuleShowRewards ModuleShowReward { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private StateSprites Faces { get; set; } = null!;

    /// <summary>Labels on the fight button.</summary>
    [FromTemplate] private Text[] Words { get; set; } = [];

    [FromTemplate] private ModuleItemMoney Cost { get; set; } = null!;
    [FromTemplate] private SceneObject Advert { get; set; } = null!;
    [FromTemplate] private Button SkipButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] SkipCosts { get; set; } = [];
    [FromTemplate] private SceneObject Locked { get; set; } = null!;
    [FromTemplate] private Text LockDescription { get; set; } = null!;

    /// <summary>
    /// Checked against the current balance on each read, so a click sees the present state even if
    /// the card was drawn earlier.
    /// </summary>
    private bool HasTicket => ResourcesUtil.Instance.IsEnough(_dungeon.Cost);

    /// <param name="power">Text with the recommended and the team's combat power.</param>
    /// <param name="isBest">Whether this is the most rewarding difficulty that the team can win. Its fight button is highlighted.</param>
    public void InitData(DailyDungeonData dungeon, DailyDungeonDataElement element, string power, bool isBest)
    {
        (_dungeon, _element) = (dungeon, element);
        // The difficulty's number is part of the asset name: banner "x" at difficulty 2 loads
        // "x_2".
        Banner.Sprite = World.Assets.Sprite($"{element.Banner}_{(int)element.Difficulty}");
        Name.Content = UtilityGame.GetLocalizeTypeLevelMap(element.Difficulty);
        // Lights as many signs as the difficulty's number: at 2, indexes 0 and 1 are lit and the
        // rest stay dark.
        for (var i = 0; i < Sign.Length; i++) Sign[i].Color = i < (int)element.Difficulty ? Lit : Dark;
        ModuleShowReward.GenerateRewards(RewardLists.ConvertBonusGoldAndExpWithVip(element.Rewards));
        Power.Content = power;
        Cost.SetMoney(dungeon.Cost);
        ShowFoes();
        LoadDifficulty();
        Paint(isBest);
    }

    protected override void OnCreated()
    {
        FightButton.Clicked.Add(_ => OnClickFight());
        SkipButton.Clicked.Add(_ => OnclickSkip());
    }

    /// <summary>
    /// After a successful start nothing else clears the flag, so it is released when a card is next
    /// activated.
    /// </summary>
    protected override void OnActivated() => _isAsking = false;

    private void LoadDifficulty()
    {
        // Without progress data, only difficulty 1 is open. If 2 is open, difficulty 1 can be
        // fought and skipped, 2 can only be fought, and 3 is locked.
        var (open, difficulty) = (DataAccountPlayer.PlayerDailyDungeon?.GetMaxDifficulty(_dungeon.Id) ?? 1, (int)_element.Difficulty);
        Locked.ActiveSelf = difficulty > open;
        // A locked difficulty shows its unlock condition instead of the button.
        FightButton.Object.ActiveSelf = difficulty <= open;
        LockDescription.Content = (difficulty == 2 ? "pass_normal_mode" : "pass_hard_mode").Localize();
        Cost.Object.ActiveSelf = HasTicket;
        Advert.ActiveSelf = !HasTicket;
        // Without a ticket, the button opens the offer to earn one by watching an ad.
        FightButton.Interactable = HasTicket || DungeonBattles.WatchAdvert(PlayerContext.Local, _dungeon.Id).IsPossible;
        // Strictly less: the hardest open difficulty can't be skipped.
        SkipButton.Object.ActiveSelf = difficulty < open;
        // Looks only at the entry ticket. OnclickSkip checks the full list of skip costs, so an
        // enabled button can still lead to a toast.
        SkipButton.Interactable = HasTicket;
        ModuleItemMoney.ShowAll(SkipCosts, _dungeon.CostToSkip);
    }

    private void Paint(bool isGolden)
    {
        // Base name of three sprites: the hover and pressed faces are found by adding a suffix, so
        // a new style needs all three assets.
        var name = isGolden ? "common/button_gold" : "common/button_plain";
        FightButton.IsFirst = isGolden;
        Face.Sprite = World.Assets.Sprite(name);
        (Faces.Hovered, Faces.Pressed) = (World.Assets.Sprite(name + "_hover"), World.Assets.Sprite(name + "_pressed"));
        foreach (var word in Words) word.Color = isGolden ? Ink.OnGold : Ink.Bright;
    }

    private void OnClickFight()
    {
        if (_isAsking) return;
        // Checked before the flag is set, because the offer sends no battle request that would
        // clear it again.
        if (!HasTicket)
        {
            ModuleUIAdsDungeon.Offer(_dungeon);
            return;
        }
        _isAsking = true;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
        // Copied to locals, because InitData may give this card another dungeon or difficulty
        // before the answer arrives.
        var (dungeon, difficulty) = (_dungeon.Id, _element.Difficulty);
        // Only a refusal releases the flag here. On success it stays set while the battle is being
        // opened, so a second click can't start another.
        DailyDungeonHandler.StartDailyDungeon(dungeon, difficulty, battleId =>
        {
            NotificationInGameData.IsCameDailyDungeon = true;
            MapLevelManager.Instance.StartDungeon(dungeon, difficulty, battleId);
        }, refused: () => _isAsking = false);
    }

    private void OnclickSkip()
    {
        if (_isAsking) return;
        // Find returns the default value if every cost is covered. The pattern rejects null as
        // well as a value of 0, so only a real shortage gets the toast, which names the first
        // missing currency.
        if (Array.Find(_dungeon.CostToSkip, cost => !ResourcesUtil.Instance.IsEnough(cost)) is { Value: > 0 } missing)
        {
            PopupManager_uGUI.Instance.OpenToast(ThingTexts.NotEnough(missing.MoneyType), ToastSeconds);
            return;
        }
        _isAsking = true;
        // Sends the ids of the heroes in the current daily dungeon formation; the player's heroes
        // must be loaded by now.
        DailyDungeonHandler.SkipDailyDungeon(_dungeon.Id, _element.Difficulty,
            DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.DailyDungeon).ConvertAll(hero => hero.HeroId), () => _isAsking = false);
    }

    /// <summary>Shows the dungeon's first enemy types, as many as fit.</summary>
    private void ShowFoes()
    {
        var kinds = Loaders.DungeonSpawn.Get(_dungeon.Id, (int)_element.Difficulty)!.EnemyIds.ToList();
        for (var i = 0; i < Foes.Length; i++)
        {
            // With two enemy types and three figures, the third figure is hidden, and the check
            // below keeps the index within the list. Types beyond the number of figures are left
            // out.
            Foes[i].Object.ActiveSelf = i < kinds.Count;
            if (i < kinds.Count) TowerRoom.Show(Foes[i], Loaders.EnemyInfoConfig.Get()!.GetEnemyInfo(kinds[i])!, Scale, Ceiling);
        }
    }
}
