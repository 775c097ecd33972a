namespace Eightfold;

/// <summary>Popup to choose the hero who trains at a stage. Training also continues while the game is closed.</summary>
public sealed class ModuleUITraining : AnimatorUGUIPanel
{
    private CellList<UICharacterSelect> _cards = null!;
    private int _stage;
    private PlayerHero? _chosen;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private WorldPicture Picture { get; set; } = null!;
    [FromTemplate] private Sparring Sparring { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Text EachStep { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards StepRewards { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Where { get; set; } = null!;
    [FromTemplate] private TrainingProgress Progress { get; set; } = null!;
    /// <summary>Rewards for the maximum training time.</summary>
    [FromTemplate] private SceneObject Promise { get; set; } = null!;
    [FromTemplate] private Text PromiseText { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Promised { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button AcceptButton { get; set; } = null!;
    [FromTemplate] private Button CancelButton { get; set; } = null!;

    private static PlayerTraining Record => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    private bool IsTraining => Record.HeroId >= 0;

    /// <summary>Whether the selected hero is already training at this stage.</summary>
    private bool IsGoingOn => IsTraining && Record.StageId == _stage && _chosen?.HeroId == Record.HeroId;

    public void CreateCharactersTraining(int fullStageId)
    {
        _stage = fullStageId;
        var (_, _, map, _) = CampaignHelper.ExpandFullStageId(fullStageId);
        Title.Content = NameOf(fullStageId);
        Picture.Show(map);
        var heroes = DataAccountPlayer.PlayerHeroes!;
        _cards.Show(heroes.Heroes, (card, hero) => card.Show(hero));
        EachStep.Content = UtilityGame.Format("every_seconds".Localize(), Training.StepSeconds);
        Choose(heroes.GetPlayerHero(Record.HeroId) ?? heroes.GetCurrentHero()!);
    }

    public void OnClickShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show("training_desc".Localize());

    protected override void OnCreated()
    {
        _cards = new CellList<UICharacterSelect>(CardTemplate, Cards, card => card.Pressed = pressed => Choose(pressed.Hero));
        ClaimButton.Clicked.Add(_ => TrainingHandler.Claim(isWatchAds: false, isSkipAds: false));
        AcceptButton.Clicked.Add(_ => Accept());
        CancelButton.Clicked.Add(_ => Choose(DataAccountPlayer.PlayerHeroes!.GetPlayerHero(Record.HeroId)!));
        AccountSignals.ChangeTrainingInfo.Listen(this, () =>
        {
            if (IsOpened) CreateCharactersTraining(_stage);
        });
    }

    private static string NameOf(int fullStageId)
    {
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        return $"{map}–{stage}, {UtilityGame.GetLocalizeTypeLevelMap(difficulty)}";
    }

    private void Choose(PlayerHero hero)
    {
        _chosen = hero;
        Sparring.Show(hero, CampaignHelper.ExpandFullStageId(_stage).MapId);
        foreach (var card in _cards.Cells)
            if (card.Object.ActiveSelf)
                card.SetChosen(card.Hero == hero, card.Hero.HeroId == Record.HeroId
                    ? UtilityGame.Format("trains_at".Localize(), NameOf(Record.StageId).Split(',')[0])
                    : "");
        var banner = HeroBannerInfo.Of(hero.HeroId);
        (Portrait.Sprite, HeroName.Content) =
            (banner.IconSquare, $"{banner.GetHeroNameLocalized()}  <color={Ink.Pale}>{Keys.LEVEL.Localize()} {hero.Level}</color>");
        Where.Content = IsGoingOn ? UtilityGame.Format("trains_at".Localize(), NameOf(_stage)) : "training_ready".Localize();
        Progress.Object.ActiveSelf = ClaimButton.Object.ActiveSelf = IsGoingOn;
        Promise.ActiveSelf = AcceptButton.Object.ActiveSelf = !IsGoingOn;
        var (player, rules) = (DataAccountPlayer.Own.Info, DataAccountPlayer.Rules);
        StepRewards.GenerateRewards(Training.Reward(_stage, hero.HeroId, 1, player, rules), "+{0}");
        PromiseText.Content = UtilityGame.Format("in_hours".Localize(), player.MaxTrainingSeconds(rules) / 3600f);
        if (!IsGoingOn) Promised.GenerateRewards(Training.Reward(_stage, hero.HeroId, player.MaxTrainingSeconds(rules) / Training.StepSeconds, player, rules));
        CancelButton.Object.ActiveSelf = !IsGoingOn && IsTraining && hero.HeroId != Record.HeroId;
    }

    /// <summary>Starts the training. If another hero is training, the player has to confirm the change.</summary>
    private void Accept()
    {
        var hero = _chosen!.HeroId;
        if (!IsTraining) StartTraining();
        else
            PopupManager_uGUI.Instance.OpenNotification(
                (Record.StageId == _stage ? "confirm_change_hero_training" : "confirm_change_stage_training").Localize(), StartTraining, isYesNo: true);

        void StartTraining() => TrainingHandler.Bind(hero, _stage);
    }
}
