namespace Eightfold;

/// <summary>Redeems gift codes.</summary>
public static class GiftCodeHandler
{
    /// <param name="answered">Called with the result, also if the code was refused.</param>
    public static void ClaimGiftCode(string code, Action<GiftCodeResultInbound> answered) =>
        Requests.AskForResult<GiftCodeResultInbound>(OpCode.GIFT_CODE_CLAIM, new OutboundBuilder().PutString(code), answer =>
        {
            if (answer.IsSuccess) ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            answered(answer);
        });
}

/// <summary>Server response to a gift code: the rewards, or the reason for a refusal.</summary>
public sealed class GiftCodeResultInbound : ResultInbound
{
    public GiftCodeLogicCode GiftCodeLogicCode { get; private set; }

    public FullReward FullReward { get; private set; } = new();

    protected override void ReadAlways(ByteBuf buffer) => GiftCodeLogicCode = (GiftCodeLogicCode)buffer.GetShort();

    protected override void ReadOnSuccess(ByteBuf buffer) => FullReward = buffer.GetJson<FullReward>();
}
