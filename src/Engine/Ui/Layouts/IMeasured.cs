namespace Eightfold.Engine;

/// <summary>A component that knows how large its element would like to be: a text, a picture, a row of others.</summary>
public interface IMeasured
{
    SizeWish WishWidth();

    /// <summary>Asked once the width is settled.</summary>
    SizeWish WishHeight(float width);
}

/// <summary>One length of an element.</summary>
/// <param name="Min">What it needs to work.</param>
/// <param name="Preferred">What it takes when there is room.</param>
/// <param name="Flexible">Its share of the room that is left over.</param>
public readonly record struct SizeWish(float Min, float Preferred, float Flexible = 0);
