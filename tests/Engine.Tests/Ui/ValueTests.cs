/*
 * Checks how toggles, toggle groups and sliders report changes, whether code, a click, a drag or a
 * key causes them. The tests place controls on a fresh Screen, collect what Changed handlers hear
 * and compare it with the exact expected sequence. Values set with SetSilently must not show up in
 * it.
 */
namespace Eightfold.Engine.Tests;

public class ValueTests
{
    [Fact]
    public void AHandlerThatSetsItsOwnToggleIsToldOnceMore()
    {
        using var screen = new Screen();
        var toggle = screen.Place<Toggle>("toggle", new Area(0, 0, 100, 50));
        var heard = new List<bool>();
        var depth = 0;
        toggle.Changed.Add(on =>
        {
            // The depth is 0 on entry only if the second call waits until the first has returned,
            // so setting the toggle in its own handler must not nest calls.
            Assert.Equal(0, depth++);
            heard.Add(on);
            toggle.On = false;
            depth--;
        });
        var other = new List<bool>();
        toggle.Changed.Add(other.Add);

        toggle.On = true;
        Assert.Equal([true, false], heard);
        Assert.Equal([true, false], other);
        toggle.On = false;
        toggle.SetSilently(true);
        Assert.Equal(2, heard.Count);
        // The silent call has already turned the toggle on, so this is no change and nobody is
        // told.
        toggle.On = true;
        Assert.Equal(2, heard.Count);
        Assert.Empty(screen.Complaints);
    }

    [Fact]
    public void AHandlerThatNeverRestsIsStopped()
    {
        using var screen = new Screen();
        var toggle = screen.Place<Toggle>("toggle", new Area(0, 0, 100, 50));
        toggle.Changed.Add(on => toggle.On = !on);
        toggle.On = true;
        Assert.Single(screen.Complaints);
        toggle.Changed.Clear();
        var callCount = 0;
        toggle.Changed.Add(_ => callCount++);
        // Where the stopped handler left the toggle is open, so the test flips whichever state it
        // finds.
        toggle.On = !toggle.On;
        Assert.Equal(1, callCount);
    }

    [Fact]
    public void OneOfAGroupIsOn()
    {
        using var screen = new Screen();
        var group = screen.Root.Object.Add<ToggleGroup>();
        var toggles = new Toggle[3];
        for (var i = 0; i < toggles.Length; i++)
        {
            toggles[i] = screen.Place<Toggle>($"{i}", new Area(i * 120, 0, 100, 50));
            // Checked inside the handlers: the old toggle must already be off when anyone is told.
            toggles[i].Changed.Add(_ => Assert.Single(toggles, toggle => toggle.On));
        }
        toggles[0].SetSilently(true);
        toggles[2].On = true;
        Assert.Same(toggles[2], group.Selected);
        screen.Step();
        screen.Click(toggles[2]);
        Assert.Same(toggles[2], group.Selected);
        screen.Click(toggles[1]);
        Assert.Same(toggles[1], group.Selected);
        Assert.Empty(screen.Complaints);
    }

    [Fact]
    public void ASliderFollowsFingerKeysAndCode()
    {
        using var screen = new Screen();
        var heard = new List<float>();
        var slider = screen.Place<Slider>("slider", new Area(-500, 0, 1000, 40), fill: slider =>
        {
            slider.Max = 10;
            slider.WholeNumbers = true;
        });
        slider.Changed.Add(heard.Add);
        slider.Value = 99;
        slider.Value = 10.2f;
        screen.Step();
        screen.PressAt(slider);
        // The slider begins at 460, so this is 720 of its 1000 units: 7.2 of 10, rounded to 7.
        screen.Input.MoveTo(460 + 720, 540);
        screen.Step();
        screen.Lift();
        slider.SetSilently(2);
        screen.Tap(Key.Left);
        screen.Tap(Key.Left);
        // 99 is clamped to 10, and 10.2 is then no change. The press in the middle gives 5, and
        // the keys count down from the silent 2.
        Assert.Equal([10, 5, 7, 1, 0], heard);
    }
}
