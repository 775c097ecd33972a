namespace Eightfold;

/// <summary>
/// Base class of result screens: hero, rewards, and buttons to go home, retry or continue. After a defeat, it links to
/// screens where the hero can be upgraded.
/// </summary>
public abstract class BattleResultScreen : UnanimatedPanel
{
    /// <summary>Delay before the buttons can be pressed, in seconds. Prevents accidental clicks by players who are still attacking.</summary>
    protected const float MinButtonDelaySeconds = 1.2f;

    /// <summary>Delay of the rewards after the headline, in seconds.</summary>
    private const float RewardDelaySeconds = 0.5f;

    protected ManagerModeBase Battle { get; private set; } = null!;

    [FromTemplate] protected Button HomeButton { get; set; } = null!;
    [FromTemplate] protected Button RetryButton { get; set; } = null!;
    [FromTemplate] protected Button NextButton { get; set; } = null!;

    [FromTemplate] private Text Headline { get; set; } = null!;

    /// <summary>Image in the style of the game's logo. It replaces the headline's text, in languages for which it exists.</summary>
    [FromTemplate] private Image HeadlineImage { get; set; } = null!;

    [FromTemplate] private Image Ribbon { get; set; } = null!;
    /// <summary>Title, usually the name of the stage.</summary>
    [FromTemplate] protected Text LabelStage { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;

    /// <summary>Sword trail behind the winner.</summary>
    [FromTemplate] private Image SwordTrail { get; set; } = null!;

    [FromTemplate] private SceneObject Light { get; set; } = null!;

    /// <summary>Saves a screenshot of the victory.</summary>
    [FromTemplate] private SceneObject ShareButton { get; set; } = null!;

    [FromTemplate] private SceneObject RewardPanel { get; set; } = null!;

    /// <summary>Rewards of the battle.</summary>
    [FromTemplate] protected ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    /// <summary>Hint for the next attempt, shown after a defeat.</summary>
    [FromTemplate] protected Text Advice { get; set; } = null!;

    /// <summary>Links to upgrade screens, shown after a defeat.</summary>
    [FromTemplate] protected SceneObject UpgradeLinks { get; set; } = null!;
    [FromTemplate] private Button Equipment { get; set; } = null!;
    [FromTemplate] private Button Skills { get; set; } = null!;
    [FromTemplate] private Button Chests { get; set; } = null!;
    [FromTemplate] private UiGroup Buttons { get; set; } = null!;
    [FromTemplate] private Text RetryCost { get; set; } = null!;

    /// <summary>
    /// Delay before the buttons appear, in seconds. Longer than <see cref="MinButtonDelaySeconds"/> on screens with a
    /// longer animation.
    /// </summary>
    protected virtual float ButtonRevealSeconds => MinButtonDelaySeconds;

    /// <summary>Leaves the battle, because there is no other screen below.</summary>
    public override void Close() => Battle.ReturnToHub();

    /// <summary>Whether the "next" button is shown. In some modes, it's available after a defeat too.</summary>
    protected virtual bool HasNextButton => Battle.HasWon;

    protected abstract void OnClickNext();

    protected override void OnCreated()
    {
        HomeButton.Clicked.Add(_ => Close());
        RetryButton.Clicked.Add(_ => Battle.Restart());
        NextButton.Clicked.Add(_ => OnClickNext());
        Equipment.Clicked.Add(_ => OpenUpgradeScreen(HubRequest.OpenEquipment));
        Skills.Clicked.Add(_ => OpenUpgradeScreen(HubRequest.OpenSkills));
        Chests.Clicked.Add(_ => OpenUpgradeScreen(HubRequest.OpenGacha));
    }

    /// <summary>Unblocks popups if the screen closes during its animation.</summary>
    protected override void OnDeactivated() => PopupManager.Instance.IsInputLocked = false;

    internal static void ShowHeadline(bool isWon, Text headline, Image headlineImage, Image ribbon)
    {
        headline.Key = isWon ? "victory" : "defeat";
        // The images show carved words, and are named after them. Languages without such images show the text.
        headlineImage.Sprite = World.Assets.GetOptional<Sprite>($"result/{headline.Content.ToLowerInvariant()}");
        (headlineImage.Object.ActiveSelf, headline.Enabled) = (headlineImage.Sprite is not null, headlineImage.Sprite is null);
        ribbon.Sprite = World.Assets.Sprite(isWon ? "result/ribbon" : "result/ribbon_lost");
    }

    /// <param name="title">Title, such as the name of the stage.</param>
    /// <param name="retryPrice">Price of a retry.</param>
    protected void Show(ManagerModeBase battle, string title, Money retryPrice)
    {
        Battle = battle;
        var isWon = battle.HasWon;
        SoundManager.Instance.FadeMusic(fadeIn: false, 3);
        ShowHeadline(isWon, Headline, HeadlineImage, Ribbon);
        LabelStage.Content = title;
        // Shows the hero with the equipment of this battle. Some modes lend a hero to the player.
        Hero.Show(battle.PlayerTeam.CurrentHeroData.HeroId, previewHero: battle.PlayerTeam.CurrentHeroData);
        var figure = Hero.Object.Get<HeroFigure>()!;
        if (isWon) figure.PlayVictory();
        else figure.PlayDefeat();
        SwordTrail.Color = battle.PlayerTeam.CurrentHero.Color.Fade(0.35f);
        Light.ActiveSelf = ShareButton.ActiveSelf = SwordTrail.Object.ActiveSelf = RewardPanel.ActiveSelf = isWon;
        NextButton.Object.ActiveSelf = HasNextButton;
        Advice.Object.ActiveSelf = !isWon;
        if (battle.HasTimeRunOut) Advice.Key = "defeat_by_time";
        // Without a "next" button, highlights the most useful link: skills, chests or equipment.
        if (!HasNextButton) Highlight(HeroHelper.NeedsAnySkillBadge(battle.PlayerTeam.CurrentHeroData) ? Skills : ChestBadge.IsNeeded(1, 2, 3, 4) ? Chests
            : Equipment);
        // During the tutorial, the links are hidden.
        UpgradeLinks.ActiveSelf = !isWon && (!TutorialManager.HasNumberedTutorial || TutorialManager.IsCompleted);
        RetryCost.Object.ActiveSelf = retryPrice.Value > 0;
        RetryCost.Content = $"−{retryPrice.Value}";
        // Centres the label if there is no price below it.
        if (retryPrice.Value == 0) RetryButton.Object.Child("label")!.Get<Text>()!.Rect.FillParent(20, 5, 20);
        Start(EnableButtons());
    }

    /// <summary>Whether the reward list contains a reward. Rewards that the screen shows elsewhere are left out.</summary>
    protected virtual bool IsListed(Resource earned) => earned.Type is not (ResourceType.HeroExp or ResourceType.Hero);

    /// <summary>Shows the rewards. Equipment is shown by its type, without its random stats.</summary>
    protected void ShowRewards(FullReward reward)
    {
        ModuleShowRewards.ShowRewards(
        [
            .. reward.Resources.Where(IsListed),
            .. reward.Equipment.Select(piece => new Resource(ResourceType.Equipment, piece.Id, 1)),
        ]);
        ModuleShowRewards.Reveal(RewardDelaySeconds);
    }

    /// <summary>Adds rewards earned by watching an ad.</summary>
    protected void AddRewards(FullReward additional) => ModuleShowRewards.Add(additional.Resources);

    /// <summary>Enables the buttons after the animation and after any level-up popups.</summary>
    protected IEnumerator<Wait> EnableButtons()
    {
        var popups = PopupManager.Instance;
        (Buttons.Alpha, Buttons.Interactable, popups.IsInputLocked) = (0, false, true);
        yield return Wait.RealSeconds(ButtonRevealSeconds);
        popups.IsInputLocked = false;
        if (Battle.HasEventEnded)
        {
            RetryButton.Object.ActiveSelf = NextButton.Object.ActiveSelf = false;
            HomeButton.Object.ActiveSelf = true;
            LabelStage.Key = "ended_meanwhile";
        }
        // Highlights the home button if it's the only one.
        if (!NextButton.IsActive && !UpgradeLinks.IsActive) Highlight(HomeButton);
        yield return Wait.For(() => !popups.HasQueuedPopups() && MainMenuCanvas.Instance!.Panels.CurrentPanel == WindowType);
        Buttons.Interactable = true;
        Buttons.FadeTo(1, 0.3f).InRealTime();
    }

    /// <summary>Highlights a button in gold, as the suggested next step.</summary>
    private static void Highlight(Button button)
    {
        button.IsDefault = true;
        button.Object.Get<Image>()!.Sprite = World.Assets.Sprite("common/button_gold");
        var sprites = button.Object.Get<StateSprites>()!;
        (sprites.Hovered, sprites.Pressed) = (World.Assets.Sprite("common/button_gold_hover"), World.Assets.Sprite("common/button_gold_pressed"));
        button.Object.Child("key/cap")!.Get<Image>()!.Sprite = World.Assets.Sprite("common/key_hint");
        foreach (var path in (ReadOnlySpan<string>)["label", "key/cap/letter"]) button.Object.Child(path)!.Get<Text>()!.Color = TextColors.OnGold;
    }

    /// <summary>Returns to the hub and opens a screen for the hero who fought last.</summary>
    private void OpenUpgradeScreen(HubRequest screen)
    {
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (screen, Battle.PlayerTeam.CurrentHeroData.HeroId);
        Battle.ReturnToHub();
    }
}
