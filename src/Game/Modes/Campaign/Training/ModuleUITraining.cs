/*
 * Lets the player pick a hero, compare rewards, and start, change or claim a training. ShowStage
 * has to run first: it sets the stage and goes through ShowHeroes to SelectHero, which redraws
 * what depends on the selection. Pressing a card only changes the selection, while Accept and the
 * claim button send requests through TrainingHandler. The answer restarts the training and posts
 * TrainingChanged, which leads back here through Refresh.
 */
namespace Eightfold;

/// <summary>Popup to choose the hero who trains at a stage. Training also continues while the game is closed.</summary>
public sealed class ModuleUITraining : AnimatedPanel
{
    private CellList<HeroSelectionCard> _cards = null!;
    private int _stageId;
    private PlayerHero? _selectedHero;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private WorldBackground Background { get; set; } = null!;
    [FromTemplate] private TrainingAnimation AttackAnimation { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Text StepIntervalText { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards StepRewards { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text StatusText { get; set; } = null!;
    [FromTemplate] private TrainingProgress Progress { get; set; } = null!;
    /// <summary>Rewards for the maximum training time.</summary>
    [FromTemplate] private SceneObject ExpectedRewardsPanel { get; set; } = null!;
    [FromTemplate] private Text ExpectedRewardsTime { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ExpectedRewards { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button AcceptButton { get; set; } = null!;

    /// <summary>Selects the hero who is currently training again.</summary>
    [FromTemplate] private Button CurrentHeroButton { get; set; } = null!;

    private static PlayerTraining CurrentTraining => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    /// <summary>Whether any hero is training at any stage.</summary>
    private bool IsTraining => CurrentTraining.HeroId >= 0;

    /// <summary>Whether the selected hero is already training at this stage.</summary>
    private bool IsSelectedHeroTrainingHere => IsTraining && CurrentTraining.StageId == _stageId && _selectedHero?.HeroId == CurrentTraining.HeroId;

    /// <summary>Shows the training at a stage, and selects the hero who is training.</summary>
    public void ShowStage(int fullStageId)
    {
        // Set before ShowHeroes, because SelectHero reads the stage for the enemy, the status and
        // the rewards.
        _stageId = fullStageId;
        var (_, _, map, _) = CampaignHelper.ExpandFullStageId(fullStageId);
        Title.Content = NameOf(fullStageId);
        Background.Show(map);
        StepIntervalText.Content = UtilityGame.Format("every_seconds".Localize(), Training.RewardIntervalSeconds);
        // The training hero is preselected even if the training is at another stage; the accept
        // button then shows instead of the progress.
        ShowHeroes(CurrentTraining.HeroId);
    }

    public void OnClickShowInfo() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show("training_desc".Localize());

    protected override void OnCreated()
    {
        // The hero is read at the press, not when the card is made, so a card that has since been
        // given another hero selects the one it shows.
        _cards = new CellList<HeroSelectionCard>(CardTemplate, Cards, card => card.Pressed = pressed => SelectHero(pressed.Hero));
        ClaimButton.Clicked.Add(_ => TrainingHandler.Claim(hasWatchedAd: false, isAdSkipped: false));
        AcceptButton.Clicked.Add(_ => Accept());
        CurrentHeroButton.Clicked.Add(_ => SelectHero(DataAccountPlayer.PlayerHeroes!.GetPlayerHero(CurrentTraining.HeroId)!));
        AccountSignals.TrainingChanged.Listen(this, () =>
        {
            // A closed popup is skipped, since ShowStage redraws it at the next opening.
            if (IsOpened) Refresh();
        });
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>
    /// SelectHero cuts this text at the first comma to drop the difficulty, so the comma has to
    /// stay in front of it: map 3, stage 7 starts with "3–7, " and the card shows "3–7".
    /// </summary>
    private static string NameOf(int fullStageId)
    {
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        return $"{map}–{stage}, {UtilityGame.GetDifficultyName(difficulty)}";
    }

    /// <summary>
    /// Passes the id, so that after a reload the hero is looked up in the current list instead of
    /// keeping the old object.
    /// </summary>
    private void Refresh() => ShowHeroes(_selectedHero!.HeroId);

    /// <summary>
    /// Fills the cards first, because SelectHero marks the active ones. If the id finds no hero,
    /// the account's selected hero is used.
    /// </summary>
    private void ShowHeroes(int selectedHeroId)
    {
        var heroes = DataAccountPlayer.PlayerHeroes!;
        _cards.Show(heroes.Heroes, (card, hero) => card.Show(hero));
        SelectHero(heroes.GetPlayerHero(selectedHeroId) ?? heroes.GetSelectedHero()!);
    }

    private void SelectHero(PlayerHero hero)
    {
        _selectedHero = hero;
        AttackAnimation.Show(hero, CampaignHelper.ExpandFullStageId(_stageId).MapId);
        foreach (var card in _cards.Cells)
            if (card.Object.ActiveSelf)
                card.SetSelected(card.Hero == hero, card.Hero.HeroId == CurrentTraining.HeroId
                    ? UtilityGame.Format("trains_at".Localize(), NameOf(CurrentTraining.StageId).Split(',')[0])
                    : "");
        var profile = HeroProfile.Of(hero.HeroId);
        (Portrait.Sprite, HeroName.Content) =
            (profile.SquareIcon, $"{profile.GetLocalizedName()}  <color={TextColors.Secondary}>{TextKeys.LEVEL.Localize()} {hero.Level}</color>");
        StatusText.Content = IsSelectedHeroTrainingHere ? UtilityGame.Format("trains_at".Localize(), NameOf(_stageId)) : "training_ready".Localize();
        // Progress and claiming are for this hero at this stage; the next line shows the offer in
        // the other cases, including this hero training elsewhere.
        Progress.Object.ActiveSelf = ClaimButton.Object.ActiveSelf = IsSelectedHeroTrainingHere;
        ExpectedRewardsPanel.ActiveSelf = AcceptButton.Object.ActiveSelf = !IsSelectedHeroTrainingHere;
        var (player, rules) = (DataAccountPlayer.Account.Info, DataAccountPlayer.Rules);
        StepRewards.ShowRewards(Training.GetRewards(_stageId, hero.HeroId, 1, player, rules), "+{0}");
        // Dividing by a float keeps part hours: 5400 seconds give 1.5.
        ExpectedRewardsTime.Content = UtilityGame.Format("in_hours".Localize(), player.MaxTrainingSeconds(rules) / 3600f);
        if (!IsSelectedHeroTrainingHere) ExpectedRewards.ShowRewards(Training.GetRewards(_stageId, hero.HeroId,
            player.MaxTrainingSeconds(rules) / Training.RewardIntervalSeconds, player, rules));
        // Hidden if the training hero is already selected, even at another stage, where the button
        // would change nothing. Hiding it without a training also keeps its handler from looking
        // up a negative id.
        CurrentHeroButton.Object.ActiveSelf = !IsSelectedHeroTrainingHere && IsTraining && hero.HeroId != CurrentTraining.HeroId;
    }

    /// <summary>Starts the training. If another hero is training, the player has to confirm the change.</summary>
    private void Accept()
    {
        // Copied at the press, so that a later confirmation starts the hero who was chosen then.
        var hero = _selectedHero!.HeroId;
        // A running training has to be confirmed even if the same hero would only change stage. At
        // the same stage the hero must differ, as the accept button is hidden otherwise, so the
        // text asks about the hero; else it asks about the stage.
        if (!IsTraining) StartTraining();
        else
            PopupManager.Instance.OpenNotification(
                (CurrentTraining.StageId == _stageId ? "confirm_change_hero_training" : "confirm_change_stage_training").Localize(), StartTraining,
                    isYesNo: true);

        void StartTraining() => TrainingHandler.StartTraining(hero, _stageId);
    }
}
