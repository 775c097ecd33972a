/*
 * Draws one wave's banner as won, next or locked by comparing its number with the run's StartWave.
 * InitData sets all that depends on the state, so the same element can be filled again for another
 * wave. It also stores the wave, which the click handler from OnCreated passes to the fight popup.
 */
namespace Eightfold;

/// <summary>Banner of a Survival 2 wave, with a card icon if the wave offers one. A click opens the wave's popup.</summary>
public sealed class Survival2StageElement : SceneComponent
{
    public int Wave { get; private set; }

    [FromTemplate] private Image Cloth { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text StageTxt { get; set; } = null!;
    [FromTemplate] private Image BuffCardBg { get; set; } = null!;
    [FromTemplate] private SceneObject TickIcon { get; set; } = null!;
    [FromTemplate] private SceneObject LockIcon { get; set; } = null!;

    /// <summary>Hero next to the next wave's banner.</summary>
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;

    /// <summary>Decorative enemies behind the banners of later waves. Each banner shows one of them.</summary>
    [FromTemplate] private Skeleton[] Foes { get; set; } = [];

    [FromTemplate] private Button ChoseStageBtn { get; set; } = null!;

    public void InitData(int wave, bool isBuffStage)
    {
        Wave = wave;
        // The run must be loaded before this call, as there is no null check.
        var next = DataAccountPlayer.PlayerSurvival2!.StartWave;
        // At most one of the two is true; if neither is, the wave is locked. With StartWave 5,
        // wave 4 is won, 5 is next and 6 is locked.
        var (isWon, isNext) = (wave < next, wave == next);
        Cloth.Sprite = World.Assets.Sprite(isNext ? "survival/standard_next" : isWon ? "survival/standard_won" : "survival/standard");
        StageTxt.Content = $"{wave}";
        StageTxt.Color = Label.Color = isNext ? Ink.OnGold : isWon ? Ink.Pale : Ink.Bright;
        BuffCardBg.Object.ActiveSelf = isBuffStage;
        BuffCardBg.Color = isWon ? Ink.Faint : Color.White;
        (TickIcon.ActiveSelf, LockIcon.ActiveSelf) = (isWon, !isWon && !isNext);
        Hero.Object.ActiveSelf = isNext;
        if (isNext && GivenHeroes.Of(TypeMode.Survival2Mode) is { } hero) Hero.Show(hero.HeroId, previewHero: hero);
        for (var i = 0; i < Foes.Length; i++)
        {
            // The remainder picks the enemy: of three, wave 7 shows index 1. An empty array skips
            // the loop, so there is no division by zero.
            Foes[i].Object.ActiveSelf = !isWon && !isNext && wave % Foes.Length == i;
            // An enemy that is already idle is left alone, so that a refresh doesn't restart its
            // loop.
            if (Foes[i].Object.ActiveSelf && Foes[i].Playing(0) != "idle") Foes[i].Set(0, "idle", loop: true);
        }
    }

    protected override void OnCreated() =>
        ChoseStageBtn.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUISurvival2FightPopup>(MainMenuPanelType.Survival2FightPopup)?.InitData(Wave));
}
