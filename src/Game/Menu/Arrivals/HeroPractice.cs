/*
 * Loops one animation round while the component is active: a pause, three attacks in a row, then
 * the idle pose.
 */
namespace Eightfold;

/// <summary>Repeats a hero's attack animations, with pauses in between.</summary>
public sealed class HeroPractice : SceneComponent
{
    private const float Breath = 1.2f, SecondsOfBlows = 1.8f;

    private static readonly string[] Blows = ["attack_a", "attack_b", "attack_c"];

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    protected override void OnActivated() => Start(Practise());

    private IEnumerator<Wait> Practise()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Breath);
            // Set starts the first attack at once and ends the looping "home"; the others wait in
            // the queue behind it.
            Skeleton.Set(0, Blows[0]);
            foreach (var blow in Blows[1..]) Skeleton.Queue(0, blow);
            Skeleton.Queue(0, "home", loop: true);
            yield return Wait.RealSeconds(SecondsOfBlows);
        }
    }
}
