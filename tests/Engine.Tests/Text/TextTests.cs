/*
 * Checks the text components rather than the layout beneath them: sizes that follow a change at
 * once, labels that follow the language, and numbers that change without garbage. Labels come from
 * AddLabel and live in the world that each test case starts and stops.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class TextTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void PreferredSizeFollowsTheTextImmediately()
    {
        var label = AddLabel(200, 50);
        label.Content = "1";
        var digitWidth = label.PreferredWidth;
        label.Write($"{1111}");
        // Four equal digits are four times as wide as one, and doubling the font size below makes
        // that eight times, all without a frame in between.
        Assert.Equal(digitWidth * 4, label.PreferredWidth, 0.01f);
        label.Size *= 2;
        Assert.Equal(digitWidth * 8, label.PreferredWidth, 0.01f);
        label.Content = "a long text that needs a few lines";
        Assert.True(label.PreferredHeight > label.PreferredSize.Y * 2);
    }

    [Fact]
    public void LabelsWithATextKeyFollowTheLanguage()
    {
        World.Assets.Localization.Source = key => key == "ok" ? "OK" : null;
        var (localized, overwritten) = (AddLabel(200, 50), AddLabel(200, 50));
        localized.Key = overwritten.Key = "ok";
        // Setting the content directly detaches the label from its key, so the next language
        // leaves it alone.
        overwritten.Content = "12";
        // Inactive labels have to follow the language too, or they would show the old one when
        // they reappear.
        localized.Object.ActiveSelf = false;
        World.Assets.Localization.Source = _ => "Được";
        Assert.Equal(("Được", "12"), (localized.Content, overwritten.Content));
    }

    [Fact]
    public void ChangingNumbersDoesNotAllocate()
    {
        var label = AddLabel(300, 50);
        var number = new SceneObject("damage").Add<WorldText>(text => text.Outline = 4);
        var batch = new Batch(World.Painter.Graphics);
        // The first call rasterises the glyphs.
        CountUp();
        Assert.Equal(0, Garbage.Measure(CountUp));

        void CountUp()
        {
            // Passes 1000, where the number gains a digit and a group separator, so texts of
            // changing length are covered too.
            for (var value = 900; value < 1100; value++) ShowNumber(value);
        }

        void ShowNumber(int value)
        {
            label.Write($"<b>{value:N0}</b> / {1.5f * value:0.0}");
            number.Write($"{value * 7}");
            _ = label.PreferredWidth;
            batch.Begin(Matrix3x2.CreateScale(0.001f), new Area(-1000, -1000, 2000, 2000));
            label.Draw(batch);
            number.Draw(batch);
        }
    }

    private static Text AddLabel(float width, float height)
    {
        var label = SceneObject.CreateUi("label").Add<Text>();
        label.Rect.Size = new Vector2(width, height);
        return label;
    }
}
