/*
 * Checks clips, tweens and curves, mostly as templates describe them in XML. Tests create objects
 * from a template, step the world by whole frames and compare the animated members with values
 * worked out by hand; 60 steps are one second. The constructor registers this assembly so that
 * templates can use Diary, which offers members to animate and a method for clip events. Mistakes
 * in a template don't throw but end up in the problems logged by the world.
 */
namespace Eightfold.Engine.Tests;

public sealed class ClipPlayerTests : IDisposable
{
    private const float FrameSeconds = (float)Clock.FrameLength;

    private readonly TestWorld _world = new();

    /// <summary>
    /// The field initializer has already created the world whose assets are used here.
    /// </summary>
    public ClipPlayerTests() => World.Assets.Register(typeof(ClipPlayerTests).Assembly);

    public void Dispose() => _world.Dispose();

    /// <summary>Has members for clips to animate, and logs the calls of clip events.</summary>
    public class Diary : SceneComponent
    {
        public List<string> Lines = [];
        public float Glow;
        public string Mood = "";

        /// <summary>
        /// Adds the number of frames since the diary was created, so that a line shows when its
        /// event came: "middle 15" is 0.25 seconds after the start.
        /// </summary>
        public void Write(string line) => Lines.Add($"{line} {World.Time.FrameNumber - StartFrame}");
        public long StartFrame = World.Time.FrameNumber;
    }

    [Fact]
    public void ClipAnimatesMembersAndCallsMethodsOnTime()
    {
        var root = Template.FromText("""
            <object>
              <Diary />
              <ClipPlayer autoPlayClip="open">
                <clip name="open" length="0.5">
                  <track field="lid:y" keys="0 0, 0.5 100" />
                  <track field="glow" keys="0 0, 0.5 10" linear="true" />
                  <track field="Diary.mood"><key time="0" value="quiet" /><key time="0.25" value="loud" /></track>
                  <track field="lid:active" keys="0 false, 0.1 true" />
                  <event time="0" call="Write(begin)" />
                  <event time="0.25" call="Write(middle)" />
                  <event time="0.5" call="Write(end)" />
                </clip>
                <clip name="spin" loop="true" length="0.1"><event time="0.05" call="Write(round)" /></clip>
              </ClipPlayer>
              <object name="lid" active="false" />
            </object>
            """).Create();
        var (diary, player, lid) = (root.Get<Diary>()!, root.Get<ClipPlayer>()!, root.Child("lid")!);
        var endCount = 0;
        player.Ended.Add(_ => endCount++);

        Assert.False(lid.IsActive);
        _world.Step(15);
        Assert.Equal(0.5f, player.NormalizedTime, 0.001f);
        // Half of the clip has passed. The eased track is symmetrical, so it is at its middle too,
        // just like the linear glow with 5 of 10.
        Assert.Equal(50, lid.Transform.LocalPosition.Y, 0.01f);
        Assert.Equal((5f, "loud", true), (MathF.Round(diary.Glow, 3), diary.Mood, lid.IsActive));
        _world.Step(5);
        // After 20 of 30 frames, a linear track would be at 66.7. The eased one is at about 74, as
        // it slows down only near the end.
        Assert.True(lid.Transform.LocalPosition.Y > 100 * player.NormalizedTime, "it eases towards its key");
        _world.Step(20);
        Assert.Equal(100, lid.Transform.LocalPosition.Y);
        // The clip ended 10 frames ago. It has to stay exactly on its last values and report its
        // end only once.
        Assert.Equal((1f, 1, false), (player.NormalizedTime, endCount, player.IsPlaying));
        Assert.Equal(["begin 0", "middle 15", "end 30"], diary.Lines);

        diary.Lines.Clear();
        player.Play("spin");
        _world.Step(18);
        // The diary is 40 frames old when the loop starts. A round takes 6 frames with the event
        // after 3, which gives 43, 49 and 55.
        Assert.Equal(["round 43", "round 49", "round 55"], diary.Lines);
        // Activating the object again starts the automatic clip, not the one that was playing
        // last.
        root.ActiveSelf = false;
        root.ActiveSelf = true;
        Assert.Equal("open", player.Current!.Name);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Rounding errors must not change the speed of a loop that has been running for days.</summary>
    [Fact]
    public void LoopKeepsItsSpeed()
    {
        var root = Template.FromText("""
            <object>
              <ClipPlayer autoPlayClip="turn">
                <clip name="turn" loop="true" length="60"><track field="hand:x" keys="0 0, 60 60" linear="true" /></clip>
              </ClipPlayer>
              <object name="hand" />
            </object>
            """).Create();
        var player = root.Get<ClipPlayer>()!;
        // Makes a single frame advance the clip by 1,080,000 seconds, or 300 hours. Floats of that
        // size are 0.125 apart, so adding frames of 1/60 second to such a time would have no
        // effect.
        player.Speed = 300 * 60 * 60 / FrameSeconds;
        _world.Step();
        player.Speed = 1;
        var previousX = root.Child("hand")!.Transform.LocalPosition.X;
        _world.Step(60);
        // The track moves 60 units in 60 seconds, so 60 frames at normal speed have to add one
        // unit.
        Assert.Equal(1, root.Child("hand")!.Transform.LocalPosition.X - previousX, 0.001f);
    }

    [Fact]
    public void TweenFromATemplateIsStartedFromCode()
    {
        var root = Template.FromText("""
            <object><Diary />
              <TweenAnimation field="lid:offset" from="0 -100" to="0 20" seconds="0.5" ease="linear" passCount="2" yoyo="true" />
              <object name="lid" size="10" />
              <object name="lamp"><TweenAnimation field="glow" to="1" playsOnActivation="true" /></object>
              <object name="veil"><Image /><TweenAnimation field="Image.color" to="#00000000" /></object>
            </object>
            """).Create();
        var lid = (UiTransform)root.Child("lid")!.Transform;
        _world.Step(5);
        // Without playsOnActivation, the tween must not even apply its first value of -100 before
        // Play is called.
        Assert.Equal(0, lid.ExtraOffset.Y);
        var done = false;
        root.Get<TweenAnimation>()!.Play().OnComplete(() => done = true);
        _world.Step(15);
        // After half of the first pass: -100 + 120 / 2 = -40.
        Assert.Equal(-40, lid.ExtraOffset.Y, 0.01f);
        _world.Step(45);
        // 60 frames are both passes. The second one runs backwards, so the tween ends where it
        // began.
        Assert.Equal((-100, true), (lid.ExtraOffset.Y, done));
        // The lamp has no Diary and therefore no glow to animate. The colour of the veil is found,
        // so this is the only problem.
        Assert.Contains("glow", Assert.Single(_world.LoggedProblems));
    }

    /// <summary>Otherwise an endless animation would move less each time, and finally stand still.</summary>
    [Fact]
    public void ReactivatedTweenStartsAtItsFirstValue()
    {
        var root = Template.FromText("""
            <object><TweenAnimation field="scale" to="3 3" seconds="1" ease="linear" passCount="-1" yoyo="true" playsOnActivation="true" /></object>
            """).Create();
        for (var activation = 0; activation < 3; activation++)
        {
            _world.Step(30);
            // Halfway from 1 to 3. If a restart took the current scale of 2 as its first value,
            // the next round would be at 2.5 here.
            Assert.Equal(2, root.Transform.LocalScale.X, 0.05f);
            root.Restart();
        }
    }

    /// <summary>
    /// The cases are an unknown field, keys out of order, a value that is no number and an unknown
    /// method.
    /// </summary>
    [Theory]
    [InlineData("""<track field="lid:z" keys="0 0" />""", "lid:z")]
    [InlineData("""<track field="glow" keys="0.5 0, 0.2 1" />""", "0.2")]
    [InlineData("""<track field="glow" keys="0 much" />""", "much")]
    [InlineData("""<event time="1" call="Shout" />""", "Shout")]
    public void InvalidClipIsLogged(string invalidElement, string expectedText)
    {
        Template.FromText($"""
            <object><Diary />
              <ClipPlayer><clip name="open">
                {invalidElement}
              </clip></ClipPlayer>
            </object>
            """).Create();
        var problem = Assert.Single(_world.LoggedProblems);
        // The element is on the third line of the text, and exactly one problem has to be logged
        // for it.
        Assert.StartsWith("text.xml(3): ", problem);
        Assert.Contains(expectedText, problem);
    }

    [Fact]
    public void CurveIsFlatAtItsKeysUnlessTheyHaveSlopes()
    {
        Assert.True(Curve.TryParse("0 0, 1 10", out var flat));
        // Between flat keys, the curve follows t * t * (3 - 2 * t): at 0.25 this is 0.15625, times
        // 10. Before the first and after the last key, it keeps their values.
        Assert.Equal([0, 1.5625f, 5, 10, 10], new[] { -1, 0.25f, 0.5f, 1, 2 }.Select(flat.At));
        // Both slopes equal the rise of 10 per second between the keys, which makes the curve a
        // straight line.
        var straight = new Curve(new Curve.Key(0, 0, OutSlope: 10), new Curve.Key(1, 10, InSlope: 10));
        Assert.Equal(2.5f, straight.At(0.25f), 0.001f);
    }
}
