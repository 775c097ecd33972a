/*
 * Compares the names that views and code rely on with those contained in the loaded skeletons. One
 * test collects the names by reflection from the AnimationNames component of a unit's template,
 * the other takes them from its test data. Both subtract the existing names from the needed ones
 * and expect an empty rest, so a failure lists just what is missing.
 */
namespace Eightfold.Tests;

/// <summary>The code refers to animations and their events by name, so the skeletons have to contain them.</summary>
public sealed class SkeletonDataTests : IDisposable
{
    private readonly GameWorld _world = new();

    public static TheoryData<string> Units =>
        [.. Enumerable.Range(0, PlayerHeroes.PlayableCount).Select(id => $"Player/controller/Char_{id}"), "enemy/walker", "enemy/sword", "enemy/armoredsoul"];

    public void Dispose() => _world.Dispose();

    [Theory, MemberData(nameof(Units))]
    public void SkeletonsContainAnimationsOfTheirViews(string template)
    {
        var view = World.Assets.Template(template)!.Create().GetInChildren<AnimationNames>(includeInactive: true)!;
        // The filter on the declaring type drops properties inherited from the base classes of
        // AnimationNames. A value is either an array or a single string, and a property of another
        // type would fail in the cast. BlockEvent isn't compared with the animations.
        var names = view.GetType().GetProperties()
            .Where(property => property.DeclaringType!.IsAssignableTo(typeof(AnimationNames)) && property.Name != nameof(PlayerAnimationNames.BlockEvent))
            .SelectMany(property => property.GetValue(view) as string[] ?? [(string)property.GetValue(view)!]);
        Assert.Empty(names.Where(name => name != "").Except(view.Object.Get<Skeleton>()!.Data!.Animations));
    }

    [Theory]
    [InlineData("vuru", "on_land impact_hard impact_normal foot_step ghost_on ghost_off black_out bright_out "
        + "vibration_easy vibration_medium vibration_normal vibration_hard freeze")]
    [InlineData("rezidu", "bound", "knocked_landing")]
    [InlineData("rezidu", "back", "die")]
    [InlineData("walker", "on_land impact_hard foot_step vibration_easy freeze")]
    [InlineData("walker", "can_hurt", "appear")]
    [InlineData("exploder", "vibration_hard", "explosion")]
    [InlineData("armoredsoul", "", "blocking", "start", "stop")]
    [InlineData("lamia", "", "attack", "roar")]
    public void SkeletonsContainExpectedEvents(string skeletonName, string events, params string[] animations)
    {
        var data = World.Assets.Get<SkeletonData>(skeletonName)!;
        Assert.Empty(animations.Except(data.Animations));
        // Without listed animations, an event may occur in any animation of the skeleton.
        var animationEvents = (animations.Length > 0 ? animations : data.Animations).SelectMany(data.Events).Select(animationEvent => animationEvent.Name);
        Assert.Empty(events.Split(' ', StringSplitOptions.RemoveEmptyEntries).Except(animationEvents));
    }
}
