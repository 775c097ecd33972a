namespace Eightfold.Engine;

/// <summary>Component that requests a size for its element: a text, an image, a row of others.</summary>
public interface IMeasured
{
    SizeRequest MeasureWidth();

    /// <summary>Called once the width is known.</summary>
    SizeRequest MeasureHeight(float width);
}
