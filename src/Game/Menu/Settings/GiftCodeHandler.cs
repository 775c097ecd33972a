namespace Eightfold;

public static class GiftCodeHandler
{
    /// <param name="answered">Told how it went, also when the code is good for nothing.</param>
    public static void ClaimGiftCode(string code, Action<GiftCodeResultInbound> answered) =>
        Requests.AskForAnswer<GiftCodeResultInbound>(OpCode.GIFT_CODE_CLAIM, new UnknownOutbound().PutString(code), answer =>
        {
            if (answer.IsSuccess) ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            answered(answer);
        });
}

/// <summary>What a code was good for, or why for nothing.</summary>
public sealed class GiftCodeResultInbound : AbstractLogicCode
{
    public GiftCodeLogicCode GiftCodeLogicCode { get; private set; }

    public FullReward FullReward { get; private set; } = new();

    protected override void ReadAlways(ByteBuf buffer) => GiftCodeLogicCode = (GiftCodeLogicCode)buffer.GetShort();

    protected override void ReadOnSuccess(ByteBuf buffer) => FullReward = buffer.GetJson<FullReward>();
}
