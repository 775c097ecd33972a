/*
 * Shows the account's progress beside one hero at a time, and lets the player make that hero the
 * main one. OnShow starts at the main hero, fills the panel through Refresh and then requests
 * statistics and achievements; OnAccountReloaded runs Refresh again. A press on a portrait, a
 * refresh and the callback of Choose all end in ShowHero, which keeps the hero in _heroId for
 * Choose and ShowStats. Avatar, name and level come from subscriptions made in OnCreated instead.
 */
using R3;

namespace Eightfold;

/// <summary>The player's profile: avatar, name, level, statistics, and the choice of the main hero.</summary>
public sealed class ModuleUIHeroInfo : AnimatedPanel
{
    /// <summary>Bosses that count for the statistics.</summary>
    private static readonly EnemyIdEnum[] Bosses =
        [EnemyIdEnum.Vorazul, EnemyIdEnum.Lamia, EnemyIdEnum.Boss3, EnemyIdEnum.Boss4, EnemyIdEnum.Boss5, EnemyIdEnum.Boss6];

    private CellList<HeroPortraitCell> _heroes = null!;
    /// <summary>
    /// Hero on display, who needn't be the main hero. An account reload keeps this hero, while
    /// opening the panel returns to the main one.
    /// </summary>
    private int _heroId;

    [FromTemplate] private Image Avatar { get; set; } = null!;
    [FromTemplate] private Text AccountName { get; set; } = null!;
    [FromTemplate] private Text AccountLevel { get; set; } = null!;
    [FromTemplate] private ProgressBar AccountExpBar { get; set; } = null!;
    [FromTemplate] private Text AccountExpText { get; set; } = null!;

    [FromTemplate] private Text UnlockedHeroes { get; set; } = null!;
    [FromTemplate] private Text EnemyKills { get; set; } = null!;
    [FromTemplate] private Text MaxCombo { get; set; } = null!;
    [FromTemplate] private Text CompletedQuests { get; set; } = null!;
    [FromTemplate] private Text AchievementProgress { get; set; } = null!;
    [FromTemplate] private Text DefeatedBosses { get; set; } = null!;

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text CharacterPowerText { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private ProgressBar HeroExpBar { get; set; } = null!;
    [FromTemplate] private Text HeroExpText { get; set; } = null!;
    [FromTemplate] private Transform Heroes { get; set; } = null!;
    [FromTemplate] private Template HeroTemplate { get; set; } = null!;
    [FromTemplate] private Button ChooseButton { get; set; } = null!;

    /// <summary>
    /// Needs the player's heroes to be loaded before the panel is shown.
    /// </summary>
    private static PlayerHeroes OwnedHeroes => DataAccountPlayer.PlayerHeroes!;

    public void ChangeName() => MainMenuCanvas.Open<ModuleUISelectName>(PanelType.SelectName);

    public void ChangeAvatar() => MainMenuCanvas.Open<ModuleUISelectAvatar>(PanelType.SelectAvatar);

    public void ShowStats() => MainMenuCanvas.Open<ModulePanelCharDetailInfo>(PanelType.HeroStatsPopup)?.Show(_heroId);

    /// <summary>Makes the hero that is shown the main hero, who appears on the home screen.</summary>
    public void Choose() => AccountDataHandler.SetMainHero(_heroId, () => ShowHero(OwnedHeroes.SelectedHeroId));

    protected override void OnCreated()
    {
        _heroes = new CellList<HeroPortraitCell>(HeroTemplate, Heroes, cell => cell.Chosen = ShowHero);
        // Without this data no subscriptions are made, and avatar, name and level stay as they
        // are.
        if (DataAccountPlayer.Account.Info.ReactivePlayerInfo is not { } account) return;
        account.Avatar.Subscribe(id => Avatar.Sprite = IconHelper.GetAvatar(id)).AddTo(this);
        account.AccountName.Subscribe(name => AccountName.Content = name).AddTo(this);
        account.Level.Subscribe(level => AccountLevel.Content = $"{TextKeys.LEVEL.Localize()} {level}").AddTo(this);
    }

    protected override void OnShow()
    {
        _heroId = OwnedHeroes.SelectedHeroId;
        Refresh();
        // The server also counts what happened in lost battles, so its statistics are loaded.
        AccountDataHandler.RequestParts(PlayerDataType.STATISTICS, PlayerDataType.ACHIEVEMENT);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh()
    {
        ShowAccountInfo();
        // Hero ids run from 0 to PlayableCount - 1, and each gets a cell even if the hero isn't
        // owned. The cells have to be filled before ShowHero, which sets their marks.
        _heroes.Show(Enumerable.Range(0, PlayerHeroes.PlayableCount).ToList(), (cell, heroId) => cell.Load(heroId, OwnedHeroes.IsUnlocked(heroId)));
        ShowHero(_heroId);
    }

    private void ShowAccountInfo()
    {
        // The statistics can still be missing here, so a new object stands in for them until a
        // reload calls Refresh.
        var (info, statistics) = (DataAccountPlayer.Account.Info, DataAccountPlayer.PlayerStatistics ?? new PlayerStatistics());
        ShowExperience(AccountExpBar, AccountExpText, info.GetLevelProgress(), info.GetAccountExp(), info.GetExpForNextLevel());
        UnlockedHeroes.Content = $"{OwnedHeroes.Heroes.Count} / {PlayerHeroes.PlayableCount}";
        // Adds the counts as long, so that the total can exceed the int range.
        EnemyKills.Content = statistics.KillsByEnemy.Values.Sum(count => (long)count).Format();
        MaxCombo.Content = statistics.HighestCombo.Format();
        CompletedQuests.Content = statistics.CompletedQuestCount.Format();
        AchievementProgress.Content = $"{DataAccountPlayer.PlayerAchievement?.GetCompletedPercent() ?? 0}%";
        // Counts bosses that have an entry, not kills: entries for two of the six bosses give 2 /
        // 6, however often each was defeated.
        DefeatedBosses.Content = $"{Bosses.Count(boss => statistics.KillsByEnemy.ContainsKey((int)boss))} / {Bosses.Length}";
    }

    private static void ShowExperience(ProgressBar bar, Text text, float progress, long exp, int expToNextLevel)
    {
        bar.SetInstantly(progress);
        // Progress of 1 or more is treated as the highest level, so a label replaces the numbers.
        text.Content = progress >= 1 ? TextKeys.MAX.Localize() : $"{exp.Format()} / {expToNextLevel.Format()}";
    }

    private void ShowHero(int heroId)
    {
        _heroId = heroId;
        // A hero without an entry is shown through a new PlayerHero, so that level and experience
        // can still be read.
        var hero = OwnedHeroes.GetPlayerHero(heroId) ?? new PlayerHero(heroId);
        HeroLevel.Content = $"{TextKeys.LEVEL.Localize()} {hero.Level}";
        ShowExperience(HeroExpBar, HeroExpText, HeroLevelConfig.GetLevelProgress(hero), hero.Exp,
            HeroLevelConfig.Of(heroId).GetLevelStats(hero.Level).ExpToNextLevel);
        Hero.Show(heroId);
        HeroName.Content = HeroProfile.Of(heroId).GetLocalizedName();
        CharacterPowerText.Content = UtilityGame.Format("hero_power".Localize(), HeroStatCalculator.GetCombatPower(heroId).Format());
        foreach (var cell in _heroes.Cells) cell.ShowMarks(heroId, OwnedHeroes.SelectedHeroId);
        // The main hero can't be chosen again. The callback of Choose comes back here, which moves
        // the main mark and disables the button.
        ChooseButton.Interactable = heroId != OwnedHeroes.SelectedHeroId;
    }
}
