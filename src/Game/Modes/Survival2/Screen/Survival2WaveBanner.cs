/*
 * Presents a wave in one of three looks, chosen by where it stands relative to the run's
 * StartWave: won with a tick, next with the hero beside it, or locked with an enemy behind it.
 * Show may be called repeatedly and overwrites the earlier look. The button is wired once in
 * OnCreated and reads Wave when clicked, so it opens the popup for the wave shown last.
 */
namespace Eightfold;

/// <summary>Banner of a Survival 2 wave, with a card icon if the wave offers one. A click opens the wave's popup.</summary>
public sealed class Survival2WaveBanner : SceneComponent
{
    public int Wave { get; private set; }

    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text StageTxt { get; set; } = null!;
    [FromTemplate] private Image CardIcon { get; set; } = null!;
    [FromTemplate] private SceneObject TickIcon { get; set; } = null!;
    [FromTemplate] private SceneObject LockIcon { get; set; } = null!;

    /// <summary>Hero next to the next wave's banner.</summary>
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;

    /// <summary>Decorative enemies behind the banners of later waves. Each banner shows one of them.</summary>
    [FromTemplate] private Skeleton[] Enemies { get; set; } = [];

    [FromTemplate] private Button WaveButton { get; set; } = null!;

    public void Show(int wave, bool hasCard)
    {
        Wave = wave;
        // Needs a loaded run; callers have to make sure of that.
        var next = DataAccountPlayer.PlayerSurvival2!.StartWave;
        // Both are false for a later wave, which the lock and the enemies below rely on.
        var (isWon, isNext) = (wave < next, wave == next);
        Banner.Sprite = World.Assets.Sprite(isNext ? "survival/standard_next" : isWon ? "survival/standard_won" : "survival/standard");
        StageTxt.Content = $"{wave}";
        StageTxt.Color = Label.Color = isNext ? TextColors.OnGold : isWon ? TextColors.Secondary : TextColors.Primary;
        CardIcon.Object.ActiveSelf = hasCard;
        CardIcon.Color = isWon ? TextColors.Muted : Color.White;
        (TickIcon.ActiveSelf, LockIcon.ActiveSelf) = (isWon, !isWon && !isNext);
        Hero.Object.ActiveSelf = isNext;
        if (isNext && PresetHeroes.ForMode(TypeMode.Survival2Mode) is { } hero) Hero.Show(hero.HeroId, previewHero: hero);
        for (var i = 0; i < Enemies.Length; i++)
        {
            // Spreads the enemies over the later waves in turn: with four, wave 6 shows index 2
            // and wave 7 index 3. Won and next banners hide them all.
            Enemies[i].Object.ActiveSelf = !isWon && !isNext && wave % Enemies.Length == i;
            // Starts the loop only on a visible enemy that isn't idle yet; otherwise each refresh
            // would make it jump back to the beginning.
            if (Enemies[i].Object.ActiveSelf && Enemies[i].CurrentAnimation(0) != "idle") Enemies[i].Play(0, "idle", loop: true);
        }
    }

    protected override void OnCreated() =>
        WaveButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUISurvival2FightPopup>(PanelType.Survival2FightPopup)?.Show(Wave));
}
