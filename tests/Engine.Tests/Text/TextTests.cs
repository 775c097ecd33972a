using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class TextTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AChangedTextHasItsWidthAtOnce()
    {
        var label = Label(200, 50);
        label.Content = "1";
        var one = label.PreferredWidth;
        label.Write($"{1111}");
        Assert.Equal(one * 4, label.PreferredWidth, 0.01f);
        label.Size *= 2;
        Assert.Equal(one * 8, label.PreferredWidth, 0.01f);
        label.Content = "a long text that needs a few lines";
        Assert.True(label.PreferredHeight > label.PreferredSize.Y * 2);
    }

    [Fact]
    public void LabelsWithAKeyFollowTheLanguage()
    {
        World.Assets.Localization.Source = key => key == "ok" ? "OK" : null;
        var (follows, plain) = (Label(200, 50), Label(200, 50));
        follows.Key = plain.Key = "ok";
        plain.Content = "12";
        follows.Object.ActiveSelf = false;
        World.Assets.Localization.Source = _ => "Được";
        Assert.Equal(("Được", "12"), (follows.Content, plain.Content));
    }

    [Fact]
    public void ACounterMakesNoGarbage()
    {
        var label = Label(300, 50);
        var number = new SceneObject("damage").Add<WorldText>(text => text.Outline = 4);
        var batch = new Batch(World.Painter.Graphics);
        // The first call rasterises the glyphs.
        CountUp();
        Assert.Equal(0, Garbage.Of(CountUp));

        void CountUp()
        {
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

    private static Text Label(float width, float height)
    {
        var label = SceneObject.Ui("label").Add<Text>();
        label.Rect.Size = new Vector2(width, height);
        return label;
    }
}
