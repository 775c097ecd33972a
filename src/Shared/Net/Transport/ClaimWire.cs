namespace Eightfold;

/// <summary>How it is asked for a reward or a pack by its id, and how the answer repeats that behind what was given.</summary>
/// <param name="Asked">How much room the id takes; without one, the next in turn is meant.</param>
/// <param name="Told">The same in the answer.</param>
/// <param name="Switches">So many yes or no's follow the id. The server knows better what they say; the client says no.</param>
/// <param name="Kind">Which of the claims is meant that share a request, from 1 on; 0 where it has only one.</param>
public readonly record struct ClaimWire(IdWidth Asked, IdWidth Told = IdWidth.None, int Switches = 0, byte Kind = 0)
{
    /// <summary>The answer names the id before what was given.</summary>
    public bool IsIdFirst { get; init; }

    public static implicit operator ClaimWire(IdWidth width) => new(width, width);

    public UnknownOutbound Ask(int id)
    {
        var question = new UnknownOutbound().PutId(Asked, id);
        for (var i = 0; i < Switches; i++) question.PutBool(false);
        if (Kind > 0) question.PutByte(Kind);
        return question;
    }
}
