namespace Eightfold.Engine;

/// <summary>Which characters an <see cref="InputField"/> takes.</summary>
public enum InputKind : byte
{
    Any,
    /// <summary>Letters of any language and digits.</summary>
    Letters,
    Digits,
    /// <summary>Digits with a sign and a point.</summary>
    Number,
    Email,
    /// <summary>Anything; dots are shown.</summary>
    Password,
}
