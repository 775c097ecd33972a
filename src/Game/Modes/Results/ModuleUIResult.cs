namespace Eightfold;

/// <summary>How a battle ended: who fought, what there was to win, and the ways on. After a defeat those lead to where one becomes stronger.</summary>
public abstract class ModuleUIResult : ModuleNonAnimatorPanel
{
    /// <summary>Nobody leaves by accident while he still strikes.</summary>
    protected const float SecondsToButtons = 1.2f;

    /// <summary>First one sees how it went.</summary>
    private const float SecondsToRewards = 0.5f;

    protected ManagerModeBase Battle { get; private set; } = null!;

    [FromTemplate] protected Button HomeButton { get; set; } = null!;
    [FromTemplate] protected Button RetryButton { get; set; } = null!;
    [FromTemplate] protected Button NextButton { get; set; } = null!;

    [FromTemplate] private Text Headline { get; set; } = null!;

    /// <summary>The headline in letters like those of the title, where it has been cut.</summary>
    [FromTemplate] private Image Carved { get; set; } = null!;

    [FromTemplate] private Image Ribbon { get; set; } = null!;
    [FromTemplate] private Text LabelStage { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;

    /// <summary>What the winner's last blow has left in the air.</summary>
    [FromTemplate] private Image Sweep { get; set; } = null!;

    [FromTemplate] private SceneObject Light { get; set; } = null!;

    /// <summary>Keeps a picture of the victory.</summary>
    [FromTemplate] private SceneObject ShareButton { get; set; } = null!;

    [FromTemplate] private SceneObject RewardPanel { get; set; } = null!;
    [FromTemplate] protected ModuleShowRewards ModuleShowRewards { get; set; } = null!;
    [FromTemplate] protected Text Advice { get; set; } = null!;
    [FromTemplate] protected SceneObject Ways { get; set; } = null!;
    [FromTemplate] private Button Equipment { get; set; } = null!;
    [FromTemplate] private Button Skills { get; set; } = null!;
    [FromTemplate] private Button Chests { get; set; } = null!;
    [FromTemplate] private Group Buttons { get; set; } = null!;
    [FromTemplate] private Text RetryCost { get; set; } = null!;

    /// <summary>Until the way on is open.</summary>
    protected virtual float SecondsOfReveal => SecondsToButtons;

    /// <summary>There is nothing below it to go back to.</summary>
    public override void Close() => Battle.BackMenu();

    /// <summary>Whether there is a next place to go to. Some have one even after a defeat.</summary>
    protected virtual bool LeadsOn => Battle.IsWinGame;

    protected abstract void OnClickNext();

    protected override void OnCreated()
    {
        HomeButton.Clicked.Add(_ => Close());
        RetryButton.Clicked.Add(_ => Battle.ReplayGame());
        NextButton.Clicked.Add(_ => OnClickNext());
        Equipment.Clicked.Add(_ => GoTo(TypeEventScene.OpenUpdateEquipment));
        Skills.Clicked.Add(_ => GoTo(TypeEventScene.OpenUpgradeSkill));
        Chests.Clicked.Add(_ => GoTo(TypeEventScene.OpenGacha));
    }

    /// <summary>The way on is never locked by a screen that is gone.</summary>
    protected override void OnDeactivated() => PopupManager_uGUI.Instance.MustWaitAnim = false;

    internal static void ShowHeadline(bool isWon, Text headline, Image carved, Image ribbon)
    {
        headline.Key = isWon ? "victory" : "defeat";
        carved.Sprite = World.Assets.GetOptional<Sprite>($"result/{headline.Content.ToLowerInvariant()}");
        (carved.Object.ActiveSelf, headline.Enabled) = (carved.Sprite is not null, carved.Sprite is null);
        ribbon.Sprite = World.Assets.Sprite(isWon ? "result/ribbon" : "result/ribbon_lost");
    }

    /// <param name="place">Where it was fought.</param>
    /// <param name="entry">What another try costs.</param>
    protected void Show(ManagerModeBase battle, string place, Money entry)
    {
        Battle = battle;
        var isWon = battle.IsWinGame;
        SoundManager.Instance.BgmFade(fadeIn: false, 3);
        ShowHeadline(isWon, Headline, Carved, Ribbon);
        LabelStage.Content = place;
        // As he fought: some are lent.
        Hero.Show(battle.UserInGame.CurrentDataHero.HeroId, previewHero: battle.UserInGame.CurrentDataHero);
        var figure = Hero.Object.Get<SkinPlayer>()!;
        if (isWon) figure.PlayVictory();
        else figure.PlayLose();
        Sweep.Color = battle.UserInGame.CurrentController.Color.Fade(0.35f);
        Light.ActiveSelf = ShareButton.ActiveSelf = Sweep.Object.ActiveSelf = RewardPanel.ActiveSelf = isWon;
        NextButton.Object.ActiveSelf = LeadsOn;
        Advice.Object.ActiveSelf = !isWon;
        if (battle.HasTimeRunOut) Advice.Key = "defeat_by_time";
        // The way on is golden already.
        if (!LeadsOn) Gild(HeroHelper.IsNotifySkills(battle.UserInGame.CurrentDataHero) ? Skills : ChestNews.IsAnyFor(1, 2, 3, 4) ? Chests : Equipment);
        // Lessons lead there themselves.
        Ways.ActiveSelf = !isWon && (!TutorialManager.IsInThisVariant || TutorialManager.IsAllTutorialCompleted);
        RetryCost.Content = $"−{entry.Value}";
        Start(LetGoOn());
    }

    /// <summary>What isn't told elsewhere.</summary>
    protected virtual bool IsShown(Resource earned) => earned.Type is not (TypeResources.HeroExp or TypeResources.Hero);

    /// <summary>Gear is told by its kind.</summary>
    protected void ShowRewards(FullReward reward)
    {
        ModuleShowRewards.GenerateRewards(
        [
            .. reward.Rewards.Where(IsShown),
            .. reward.Items.Select(piece => new Resource(TypeResources.Equipment, piece.Id, 1)),
        ]);
        ModuleShowRewards.Reveal(SecondsToRewards);
    }

    /// <summary>A video has paid some of it once more.</summary>
    protected void AddRewards(FullReward more) => ModuleShowRewards.Add(more.Rewards);

    /// <summary>Whoever has risen is celebrated once all is seen, one after the other, before the way on is open.</summary>
    protected IEnumerator<Wait> LetGoOn()
    {
        var popups = PopupManager_uGUI.Instance;
        (Buttons.Alpha, Buttons.Interactable, popups.MustWaitAnim) = (0, false, true);
        yield return Wait.RealSeconds(SecondsOfReveal);
        popups.MustWaitAnim = false;
        if (Battle.IsOutlasted)
        {
            RetryButton.Object.ActiveSelf = NextButton.Object.ActiveSelf = false;
            HomeButton.Object.ActiveSelf = true;
            LabelStage.Key = "ended_meanwhile";
        }
        // Where nothing else leads on, home does.
        if (!NextButton.IsActive && !Ways.IsActive) Gild(HomeButton);
        yield return Wait.For(() => !popups.HaveAnyQueuePopup() && MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow == WindowType);
        Buttons.Interactable = true;
        Buttons.FadeTo(1, 0.3f).InRealTime();
    }

    /// <summary>It is what helps most now.</summary>
    private static void Gild(Button way)
    {
        way.IsFirst = true;
        way.Object.Get<Image>()!.Sprite = World.Assets.Sprite("common/button_gold");
        var faces = way.Object.Get<StateSprites>()!;
        (faces.Hovered, faces.Pressed) = (World.Assets.Sprite("common/button_gold_hover"), World.Assets.Sprite("common/button_gold_pressed"));
        way.Object.Child("key/cap")!.Get<Image>()!.Sprite = World.Assets.Sprite("common/key_hint");
        foreach (var word in (ReadOnlySpan<string>)["label", "key/cap/letter"]) way.Object.Child(word)!.Get<Text>()!.Color = Ink.OnGold;
    }

    /// <summary>The hub opens it, for who fought last.</summary>
    private void GoTo(TypeEventScene place)
    {
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (place, Battle.UserInGame.CurrentDataHero.HeroId);
        Battle.BackMenu();
    }
}
