/*
 * Checks how toggles, toggle groups and sliders report changes of their values. Handlers are added
 * to Changed and collect the reported values, while the tests change the control by code, pointer
 * or keys. SetSilently changes a value without a report, which the tests use to tell the stored
 * value from the reported ones. LoggedProblems shows whether a handler failed or was stopped.
 */
namespace Eightfold.Engine.Tests;

public class ControlValueTests
{
    [Fact]
    public void HandlerThatChangesItsToggleIsCalledOnceMore()
    {
        using var screen = new UiTestWorld();
        var toggle = screen.AddElement<Toggle>("toggle", new Area(0, 0, 100, 50));
        var changes = new List<bool>();
        var depth = 0;
        toggle.Changed.Add(on =>
        {
            // Fails if the handler is called while it is still running. The change made below must
            // be reported after this call returns, which also gives other listeners true before
            // false.
            Assert.Equal(0, depth++);
            changes.Add(on);
            toggle.On = false;
            depth--;
        });
        var otherListenerChanges = new List<bool>();
        toggle.Changed.Add(otherListenerChanges.Add);

        toggle.On = true;
        Assert.Equal([true, false], changes);
        Assert.Equal([true, false], otherListenerChanges);
        toggle.On = false;
        toggle.SetSilently(true);
        Assert.Equal(2, changes.Count);
        // The toggle is already on through SetSilently, so this is no change and is not reported.
        toggle.On = true;
        Assert.Equal(2, changes.Count);
        Assert.Empty(screen.LoggedProblems);
    }

    [Fact]
    public void EndlessLoopOfChangesIsStopped()
    {
        using var screen = new UiTestWorld();
        var toggle = screen.AddElement<Toggle>("toggle", new Area(0, 0, 100, 50));
        toggle.Changed.Add(on => toggle.On = !on);
        toggle.On = true;
        Assert.Single(screen.LoggedProblems);
        toggle.Changed.Clear();
        var callCount = 0;
        toggle.Changed.Add(_ => callCount++);
        // Inverts whatever state the stopped loop left behind, so this is a real change. It shows
        // that the event still works after the loop was broken.
        toggle.On = !toggle.On;
        Assert.Equal(1, callCount);
    }

    [Fact]
    public void ToggleGroupKeepsOneToggleOn()
    {
        using var screen = new UiTestWorld();
        var group = screen.Root.Object.Add<ToggleGroup>();
        var toggles = new Toggle[3];
        for (var i = 0; i < toggles.Length; i++)
        {
            toggles[i] = screen.AddElement<Toggle>($"{i}", new Area(i * 120, 0, 100, 50));
            // Runs during the change: the group must have switched the other toggles off before a
            // handler is called.
            toggles[i].Changed.Add(_ => Assert.Single(toggles, toggle => toggle.On));
        }
        toggles[0].SetSilently(true);
        toggles[2].On = true;
        Assert.Same(toggles[2], group.Selected);
        screen.Step();
        // Clicking the selected toggle must not switch it off, or the group would have no
        // selection.
        screen.Click(toggles[2]);
        Assert.Same(toggles[2], group.Selected);
        screen.Click(toggles[1]);
        Assert.Same(toggles[1], group.Selected);
        Assert.Empty(screen.LoggedProblems);
    }

    [Fact]
    public void SliderFollowsPointerKeysAndCode()
    {
        using var screen = new UiTestWorld();
        var changes = new List<float>();
        var slider = screen.AddElement<Slider>("slider", new Area(-500, 0, 1000, 40), configure: slider =>
        {
            slider.Max = 10;
            slider.WholeNumbers = true;
        });
        slider.Changed.Add(changes.Add);
        slider.Value = 99;
        slider.Value = 10.2f;
        screen.Step();
        screen.PressAt(slider);
        // The slider spans 460 to 1460 on the screen, so this point is at 72 % and 7.2 is rounded
        // to 7. The press in the middle gave 5 before.
        screen.Input.MoveTo(460 + 720, 540);
        screen.Step();
        screen.Lift();
        slider.SetSilently(2);
        screen.Tap(Key.Left);
        screen.Tap(Key.Left);
        // 99 is limited to 10, and 10.2 then rounds to the same 10 without a second report. The
        // silent 2 is missing, but the keys count down from it.
        Assert.Equal([10, 5, 7, 1, 0], changes);
    }
}
