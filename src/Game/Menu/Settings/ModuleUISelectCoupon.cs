/*
 * Sends the trimmed gift code through GiftCodeHandler, by button or by the field's submit event,
 * and writes the outcome into the status text when the answer arrives.
 */
namespace Eightfold;

/// <summary>Popup for entering a gift code.</summary>
public sealed class ModuleUISelectCoupon : AnimatedPanel
{
    [FromTemplate] private InputField InputField { get; set; } = null!;
    [FromTemplate] private Button ConfirmButton { get; set; } = null!;
    [FromTemplate] private Text CouponStatus { get; set; } = null!;

    public void SubmitCoupon()
    {
        // Blank input is checked here too, since submitting from the field doesn't pass through
        // the button's Interactable state.
        if (InputField.Value.Trim() is { Length: > 0 } code) GiftCodeHandler.ClaimGiftCode(code, OnSubmitCoupon);
    }

    protected override void OnCreated()
    {
        InputField.Submitted.Add(_ => SubmitCoupon());
        InputField.Changed.Add(code =>
        {
            CouponStatus.Content = "";
            ConfirmButton.Interactable = code.Trim().Length > 0;
        });
    }

    protected override void OnShow()
    {
        InputField.Value = "";
        CouponStatus.Content = "";
        ConfirmButton.Interactable = false;
        FocusAfterInputDelay(InputField);
    }

    private void OnSubmitCoupon(GiftCodeResultInbound answer)
    {
        // Emptied before the status is written, because the Changed handler clears the status. A
        // refused code stays for correction.
        if (answer.IsSuccess) InputField.Value = "";
        CouponStatus.Color = answer.IsSuccess ? TextColors.Good : TextColors.Bad;
        // A refusal without a gift code reason falls back to the general logic code; otherwise the
        // number completes the key, so reason 3 gives the prefix followed by 3.
        CouponStatus.Content = answer.IsSuccess ? "gift_code_success".Localize()
            : answer.GiftCodeLogicCode == GiftCodeLogicCode.None ? answer.LogicCode.Localize()
            : $"{TextKeys.GIFT_CODE_PREFIX}{(int)answer.GiftCodeLogicCode}".Localize();
    }
}
