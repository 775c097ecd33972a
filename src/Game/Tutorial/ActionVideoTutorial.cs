/*
 * Plays a scripted clip in a loop while the battle is paused. PlayVideo loads the clip for the
 * lesson's control and starts Play, which waits for the time of each move and lets Move place and
 * animate the actor. Hits are not part of that loop: animation events of the hero and the friend
 * trigger them through Strike. Waits and slides run in real time because the game is paused.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Animated demonstration of a battle control. The battle is paused meanwhile. The player can close the panel after the first run.</summary>
public sealed class ActionVideoTutorial : ModuleNonAnimatorPanel
{
    /// <summary>Pause before the demonstration starts again.</summary>
    private const float Breath = 0.8f;

    private List<LessonMove> _clip = [];

    /// <summary>
    /// PlayVideo hides the button and Play shows it after the first run, so its state also decides
    /// whether the panel may close.
    /// </summary>
    public override bool CanClose => CloseBtn.ActiveSelf;

    /// <summary>The actors' skeletons, by <see cref="LessonActor"/>.</summary>
    [FromTemplate] private Skeleton[] Actors { get; set; } = [];

    /// <summary>Effect on the enemy, shown at each hit.</summary>
    [FromTemplate] private SceneObject Hit { get; set; } = null!;
    [FromTemplate] private WorldPicture Picture { get; set; } = null!;
    [FromTemplate] private KeyCap Key { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private SceneObject CloseBtn { get; set; } = null!;

    private Skeleton Enemy => Actors[(int)LessonActor.Enemy];

    public void PlayVideo(BattleLesson lesson)
    {
        _clip = GameLoaders.LessonClips.Get()!.Of(lesson.Action);
        (Label.Key, Key.Action, CloseBtn.ActiveSelf) = (lesson.Text, lesson.Action, false);
        GameApp.PauseGame(Object);
        Start(Play());
    }

    protected override void OnCreated()
    {
        Picture.Show(map: 1);
        Enemy.Data = World.Assets.Get<SkeletonData>(WorldPicture.EnemyOf(map: 1));
        // The enum value serves both as index into the actors and as hero id, so the two have to
        // stay in step.
        foreach (var who in (ReadOnlySpan<LessonActor>)[LessonActor.Hero, LessonActor.Friend])
        {
            Actors[(int)who].Dress(new PlayerHero((int)who));
            Actors[(int)who].EventReached.Add(moment =>
            {
                if (moment.Name is "hit_on" or "shoot") Strike();
            });
        }
    }

    private void Strike()
    {
        Hit.Restart();
        Act(Enemy, "hit_a");
    }

    private IEnumerator<Wait> Play()
    {
        while (true)
        {
            // Actors stay hidden until their first move in the clip.
            foreach (var actor in Actors) actor.Object.ActiveSelf = false;
            var now = 0f;
            foreach (var move in _clip)
            {
                // Times count from the start of the clip and have to ascend. Moves at 0.5, 0.5 and
                // 1.2 wait 0.5, nothing and 0.7 seconds.
                if (move.At > now) yield return Wait.RealSeconds(move.At - now);
                now = move.At;
                Move(Actors[(int)move.Who], move);
            }
            // Also keeps the endless loop from spinning without a pause when the clip is empty.
            yield return Wait.RealSeconds(Breath);
            CloseBtn.ActiveSelf = true;
        }
    }

    private static void Move(Skeleton actor, LessonMove move)
    {
        actor.Object.ActiveSelf = true;
        // The slide isn't waited for, so other actors can move meanwhile. Without a duration, the
        // actor jumps to the position.
        if (move.Seconds > 0) actor.Rect.SlideTo(new Vector2(move.X, move.Y), move.Seconds).Ease(Ease.Linear).InRealTime();
        else actor.Rect.AnchoredPosition = new Vector2(move.X, move.Y);
        if (move.Animation.Length > 0) Act(actor, move.Animation);
    }

    private static void Act(Skeleton actor, string animation)
    {
        actor.Set(0, animation);
        // Running goes on until the actor's next animation, and anything else falls back to idle.
        actor.Queue(0, animation == "run" ? "run" : "idle", loop: true);
    }
}
