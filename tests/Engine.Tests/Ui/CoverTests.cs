/*
 * Checks that a CoverParent picture of 200 by 100 fills its room in both directions: for 100 by
 * 400, the ratios are 0.5 and 4, so 4 wins.
 */
namespace Eightfold.Engine.Tests;

public class CoverTests
{
    [Theory]
    [InlineData(100, 100, 1)]
    [InlineData(300, 100, 1.5f)]
    [InlineData(100, 400, 4)]
    public void APictureCoversARoomOfAnyShape(float width, float height, float expected)
    {
        using var screen = new Screen();
        var room = screen.Element("room", new Area(0, 0, width, height));
        var picture = screen.Place<CoverParent>("picture", new Area(0, 0, 200, 100), room);
        screen.Step();
        Assert.Equal(expected, picture.Rect.ExtraScale);
    }
}
