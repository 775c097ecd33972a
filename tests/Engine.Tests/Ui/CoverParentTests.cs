/*
 * Checks that a CoverParent image of 200 by 100 gets the larger of the two size ratios as its
 * scale: a parent of 300 by 100 needs 1.5.
 */
namespace Eightfold.Engine.Tests;

public class CoverParentTests
{
    [Theory]
    [InlineData(100, 100, 1)]
    [InlineData(300, 100, 1.5f)]
    [InlineData(100, 400, 4)]
    public void ImageCoversAParentOfAnyAspectRatio(float width, float height, float expected)
    {
        using var screen = new UiTestWorld();
        var parent = screen.AddElement("room", new Area(0, 0, width, height));
        var image = screen.AddElement<CoverParent>("picture", new Area(0, 0, 200, 100), parent);
        screen.Step();
        Assert.Equal(expected, image.Rect.ExtraScale);
    }
}
