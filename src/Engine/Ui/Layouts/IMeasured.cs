namespace Eightfold.Engine;

/// <summary>A component that knows how large its element would like to be: a text, a picture, a row of others.</summary>
public interface IMeasured
{
    SizeWish WishWidth();

    /// <summary>Asked once the width is settled.</summary>
    SizeWish WishHeight(float width);
}
