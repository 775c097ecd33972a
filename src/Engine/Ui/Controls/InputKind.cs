namespace Eightfold.Engine;

/// <summary>Type of content that an <see cref="InputField"/> accepts.</summary>
public enum InputKind : byte
{
    Any,

    /// <summary>Letters of any language and digits.</summary>
    Letters,
    Digits,

    /// <summary>Digits with an optional sign and decimal point.</summary>
    Number,
    Email,

    /// <summary>Any characters, displayed as dots.</summary>
    Password,
}
