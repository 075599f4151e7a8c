namespace Vantrel.Game;

/// <summary>Presents a young player whom the scout has found, for the manager to sign, sell or reject.</summary>
sealed class RecruitHandler(BaseController page, ScoutedRecruit recruit, Action<string> log)
{
    readonly RecruitView view = new(recruit, recruit.Rarity)
    {
        PlaySound = page.Game.Audio.PlayOneShot,
        CanSell = recruit.CanBeSold,
    };

    GameManager Game => page.Game;

    /// <summary>
    /// Whether the manager has made a decision about the recruit. Until then, the recruit keeps waiting.
    /// </summary>
    public bool IsDecided { get; private set; }

    /// <summary>A message that congratulates the manager on the result. Empty if there is none.</summary>
    public string ResultMessage { get; private set; } = "";

    /// <summary>The page of the signed player, or null to stay on the scout's page.</summary>
    public Route? NextRoute { get; private set; }

    /// <summary>Shows the recruit. Completes when the manager has decided, or has left.</summary>
    public async Task Present()
    {
        UpdateOffer(recruit);
        view.SignButton.Pressed = () => page.Run(SignRecruit);
        view.SellButton.Pressed = () => page.Run(SellRecruit);
        view.RejectButton.Pressed = () => page.Run(RejectRecruit);
        view.GreatButton.Pressed = view.ClosePopup;
        await page.Show(view).UntilClosed();
    }

    /// <summary>Updates the recruit's signing bonus, and whether the club can sign him.</summary>
    public void UpdateOffer(ScoutedRecruit latest)
    {
        string whyNot = latest.WhyNoRoom;
        if (whyNot == "" && latest.SigningBonus > Game.Manager.Money)
            whyNot = Refusals.TooLittleMoney;
        view.SignButton.Cost = (Currency.Money, Format.Money(latest.SigningBonus));
        view.SignButton.SetEnabled(whyNot == "", whyNot);
    }

    async Task SignRecruit()
    {
        if (!recruit.CanBeSold && !await ConfirmPrice())
            return;
        log("YS_SIGN_CLICKED");
        if (await SendDecision(ApiHelper.SignYouthPlayer(recruit.Id)) is not { } answer)
            return;
        NextRoute = recruit.CanBeSold ? null : new ToPlayer(answer.PlayerId);
        ResultMessage = "The player has been added to your squad.";
        await view.AnimateSigning(Game.Shirt);
    }

    async Task<bool> ConfirmPrice()
    {
        if (await page.Request(ApiHelper.GetScoutingAtHome()) is not { } scout)
            return false;
        // the signing bonus may have risen while the recruit was waiting
        var latest = scout.Scout.WaitingRecruits.Find(waiting => waiting.Id == recruit.Id) ?? recruit;
        string price = Format.Number(latest.SigningBonus);
        if (latest.Glintcoins > 0)
            price += $" and {latest.Glintcoins} Glintcoins";
        return await Game.Dialogs.Confirm(
            "Sign player",
            $"You are about to sign this player with a signing bonus of {price}.",
            "Continue",
            "Cancel"
        );
    }

    async Task SellRecruit()
    {
        log("YS_RELEASE_CLICKED");
        if (await SendDecision(ApiHelper.SellYouthPlayer(recruit.Id)) == null)
            return;
        ResultMessage = "Your player has been sold and the money has been added to your account.";
        await view.AnimateDeparture();
    }

    async Task RejectRecruit()
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            "Reject player",
            "You are about to reject this player.",
            "Continue",
            "Cancel",
            loses: true
        );
        if (!isConfirmed)
            return;
        var answer = await SendDecision(ApiHelper.RejectYouthPlayer(recruit.Id));
        if (answer != null)
            await view.AnimateDeparture();
    }

    async Task<RecruitDecisionResult?> SendDecision(ApiRequest<RecruitDecisionResult> request)
    {
        var answer = await page.Request(request, loading: "Loading..");
        IsDecided = answer != null;
        if (IsDecided)
            return answer;
        // the response may have been lost: if the recruit is no longer waiting, the decision has been carried out
        var latest = await page.Request(ApiHelper.GetScoutingAtHome(), quiet: true);
        IsDecided = latest != null && !latest.Scout.WaitingRecruits.Exists(waiting => waiting.Id == recruit.Id);
        if (IsDecided)
            view.ClosePopup();
        return null;
    }
}
