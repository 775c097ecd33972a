/*
 * Plays a scripted scene in which actors show a battle control. Play loads the steps of the
 * lesson's action, pauses the game and starts PlayInLoop, which resets the scene, applies each
 * step at its time and begins again. Hits named in the hero animations trigger the effect and the
 * enemy's reaction through ShowHit. Since the game is paused, waits and movements run in real
 * time.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Animated demonstration of a battle control. The battle is paused meanwhile. The player can close the panel after the first run.</summary>
public sealed class ControlDemonstration : UnanimatedPanel
{
    /// <summary>Pause before the demonstration starts again.</summary>
    private const float LoopPauseSeconds = 0.8f;

    private List<LessonClipStep> _steps = [];

    /// <summary>
    /// Play hides the button and PlayInLoop shows it after the first run, so its visibility doubles
    /// as the permission to close.
    /// </summary>
    public override bool CanClose => CloseBtn.ActiveSelf;

    /// <summary>The actors' skeletons, by <see cref="LessonActor"/>.</summary>
    [FromTemplate] private Skeleton[] Actors { get; set; } = [];

    /// <summary>Effect on the enemy, shown at each hit.</summary>
    [FromTemplate] private SceneObject Hit { get; set; } = null!;
    [FromTemplate] private WorldBackground Background { get; set; } = null!;
    [FromTemplate] private ActionKeyHint Key { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private SceneObject CloseBtn { get; set; } = null!;

    private Skeleton Enemy => Actors[(int)LessonActor.Enemy];

    public void Play(BattleLesson lesson)
    {
        _steps = GameAssetPaths.LessonClips.Get()!.GetSteps(lesson.Action);
        (Label.Key, Key.Action, CloseBtn.ActiveSelf) = (lesson.ExplanationKey, lesson.Action, false);
        GameApp.PauseGame(Object);
        Start(PlayInLoop());
    }

    protected override void OnCreated()
    {
        Background.Show(mapId: 1);
        Enemy.Data = World.Assets.Get<SkeletonData>(WorldBackground.EnemyOf(mapId: 1));
        // The enum value serves both as index into Actors and as argument of PlayerHero, so
        // reordering LessonActor changes both.
        foreach (var role in (ReadOnlySpan<LessonActor>)[LessonActor.Hero, LessonActor.Friend])
        {
            Actors[(int)role].ApplyAppearance(new PlayerHero((int)role));
            Actors[(int)role].EventReached.Add(animationEvent =>
            {
                if (animationEvent.Name is "hit_on" or "shoot") ShowHit();
            });
        }
    }

    private void ShowHit()
    {
        Hit.Restart();
        PlayAnimation(Enemy, "hit_a");
    }

    private IEnumerator<Wait> PlayInLoop()
    {
        while (true)
        {
            foreach (var actor in Actors) actor.Object.ActiveSelf = false;
            // Otherwise the enemy's activation would play it.
            Hit.ActiveSelf = false;
            var time = 0f;
            foreach (var step in _steps)
            {
                // Relies on ascending start times. Starts of 0, 0.5, 0.5 and 1.2 give waits of 0.5
                // and 0.7 seconds; the two equal steps run together.
                if (step.StartSeconds > time) yield return Wait.RealSeconds(step.StartSeconds - time);
                time = step.StartSeconds;
                ApplyStep(Actors[(int)step.Actor], step);
            }
            // Also the only wait if the control has no steps; without it the loop would then never
            // yield.
            yield return Wait.RealSeconds(LoopPauseSeconds);
            CloseBtn.ActiveSelf = true;
        }
    }

    private static void ApplyStep(Skeleton actor, LessonClipStep step)
    {
        actor.Object.ActiveSelf = true;
        // A step without a duration places the actor at once, as does the usual first step of an
        // entrance.
        if (step.MoveSeconds > 0) actor.Rect.SlideTo(new Vector2(step.X, step.Y), step.MoveSeconds).Ease(Ease.Linear).InRealTime();
        else actor.Rect.AnchoredPosition = new Vector2(step.X, step.Y);
        if (step.Animation.Length > 0) PlayAnimation(actor, step.Animation);
    }

    private static void PlayAnimation(Skeleton actor, string animation)
    {
        actor.Play(0, animation);
        // A run goes on until the actor's next animation; anything else plays once and falls back
        // to idle.
        actor.Queue(0, animation == "run" ? "run" : "idle", loop: true);
    }
}
