namespace Vantrel.Game;

/// <param name="ChallengeType">The name of a <see cref="ChallengeKind"/>, "Challenge" for an exhibition, or
/// "All_Star_Instant" for an instant match against the league's all-stars.</param>
/// <param name="LineupMatchId">The lost match for which the manager wants revenge, or -1.</param>
[Page("ChallengeMatchModalBg", "Challenge", Icon.SwordCross, Placement = PagePlacement.Popup)]
public sealed record ToChallenge(int TeamId, string ChallengeType, string Referral = "", int LineupMatchId = -1) : Route
{
    protected internal override Route Resolve(GameManager game) =>
        ChallengeType == nameof(ChallengeKind.Revenge) ? new ToRevenge(LineupMatchId, Referral) : this;
}

/// <summary>Lets the manager challenge another manager to a match, or play against their club at once.</summary>
public sealed class ChallengeController : BaseController<ChallengeView, ToChallenge>
{
    TeamPage terms = new();
    Routine? termsUpdate;

    /// <summary>
    /// Why a friendly is offered instead of the match type that the manager chose. Empty if that type is possible.
    /// </summary>
    string whyFriendly = "";

    Team Rival => terms.ChallengedTeam;
    bool IsAgainstAllStars => Args.ChallengeType == "All_Star_Instant";

    protected override void OnStart()
    {
        View.Kinds.Active = !IsAgainstAllStars;
        View.Kind = GetFirstKind();
        View.Kinds.Changed += _ =>
        {
            if (View.Kind == ChallengeKind.Blitz)
                Game.Events.LogSalesEvent("CHALLENGE_POPUP_BLITZ_CLICKED");
            KeepTermsCurrent();
        };
        View.SendButton.Pressed = () => Run(Send);
        View.PlayOneButton.Pressed = () => Run(() => PlayBlitz(1, "PLAY_1"));
        Wire(View.RequestButton, new ToPendingRequests());
        LoadTerms();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshTerms);
    }

    ChallengeKind GetFirstKind()
    {
        if (IsAgainstAllStars)
            return ChallengeKind.Instant;
        return Enum.TryParse<ChallengeKind>(Args.ChallengeType, out var kind) ? kind : ChallengeKind.Exhibition;
    }

    Task Send() =>
        View.Kind switch
        {
            ChallengeKind.Friendly => SendFriendly(),
            ChallengeKind.Instant => PlayInstantMatch(),
            ChallengeKind.Blitz => PlayBlitz(View.Count.Value, $"PLAY_{View.Count.Value}x"),
            _ => SendExhibition(),
        };

    /// <summary>
    /// Refreshes the terms of the match. Either team may have changed, or the other manager may have sent a request or
    /// withdrawn one.
    /// </summary>
    async Task RefreshTerms()
    {
        var request = TermsRequest;
        bool areTermsLoading = Rival.Id == 0 || View.SendButton.Locked;
        if (areTermsLoading)
            return;
        var newTerms = await Request(request, quiet: true, refused: _ => { });
        bool hasKindChanged = !request.Equals(TermsRequest);
        if (hasKindChanged)
            return;
        // if this kind of match has just become impossible, the terms are requested again to show the reason
        if (newTerms != null || View.SendButton.Enabled)
            KeepTermsCurrent(newTerms);
    }

    /// <summary>
    /// Loads the terms of the chosen kind of match. If the server refuses that kind, offers a friendly instead.
    /// </summary>
    void LoadTerms() => Load(View, TermsRequest, ShowForm, refused: refusal =>
        {
            if (IsAgainstAllStars || View.Kind == ChallengeKind.Friendly)
                return;
            whyFriendly = refusal.GetErrorMessage();
            View.Kind = ChallengeKind.Friendly;
            LoadTerms();
        });

    /// <summary>The request for the terms of the chosen kind of match.</summary>
    ApiRequest<TeamPage> TermsRequest =>
        View.Kind switch
        {
            ChallengeKind.Exhibition => ApiHelper.GetExhibitionOptions(Args.TeamId),
            ChallengeKind.Friendly => ApiHelper.GetFriendlyOptions(Args.TeamId),
            _ when IsAgainstAllStars => ApiHelper.GetAllStarMatchOptions(Args.TeamId),
            _ => ApiHelper.GetInstantMatchOptions(Args.TeamId),
        };

    void ShowForm(TeamPage terms)
    {
        KeepTermsCurrent(terms);
        var own = terms.CurrentUserData;
        var rival = terms.ChallengedTeam;
        View.Kinds.Children[(int)ChallengeKind.Blitz].Active = !terms.HideBlitz;
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, rival.User.ClubLogoUrl, rival.Name);
        View.Versus.Shirts = (Shirts.Of(own.ShirtType), Shirts.Of(terms.ChallengedTeamShirtType));
        View.Pitch.RememberedName = PersistDraft(() => View.Pitch.RememberedName, "pitch");
        View.Pitch.Show(terms.PitchChoices);
        View.Host.Show(terms.HostChoices.Select(host => (host.TeamId == own.TeamId ? "Home" : "Away", host.Label)));
        Game.Dialogs.ConfirmDiscarding(View, "Your message hasn't been sent yet.", () => View.Message.Text);
    }

    /// <summary>
    /// Shows the terms of the chosen kind of match, and requests them again whenever the earliest possible start time
    /// has passed.
    /// </summary>
    /// <param name="latestTerms">The terms to start with, or null to request them.</param>
    void KeepTermsCurrent(TeamPage? latestTerms = null)
    {
        // stop updating the terms for the kind of match that was chosen before
        termsUpdate?.Stop();
        termsUpdate = Run(() => UpdateTerms(latestTerms));
    }

    async Task UpdateTerms(TeamPage? latestTerms)
    {
        // locked until the terms have loaded, so that nobody pays a price they haven't seen
        LockSending(latestTerms == null);
        var currentTerms = latestTerms
            ?? await Request(TermsRequest, refused: refusal => View.ShowRefusal(refusal.GetErrorMessage()));
        LockSending(false);

        // if this kind of match isn't possible against the club, sending stays disabled and the reason stays visible
        View.SendButton.Enabled = currentTerms != null;
        View.PlayOneButton.Enabled = currentTerms != null;
        while (currentTerms != null)
        {
            ShowTerms(currentTerms);
            if (currentTerms.TimeSlotsTimeLeft == 0)
                return;
            await Countdown(GetSecondsUntilChange(currentTerms));
            currentTerms = await Request(TermsRequest, quiet: true, refused: _ => { });
        }
    }

    void LockSending(bool isLocked)
    {
        View.SendButton.Locked = isLocked;
        View.PlayOneButton.Locked = isLocked;
    }

    /// <summary>
    /// Returns the time until the first start time has passed or the players have rested, whichever is earlier.
    /// </summary>
    static int GetSecondsUntilChange(TeamPage terms) =>
        terms.SecondsUntilRested > 0
            ? Math.Min(terms.SecondsUntilRested, terms.TimeSlotsTimeLeft)
            : terms.TimeSlotsTimeLeft;

    void ShowTerms(TeamPage terms)
    {
        this.terms = terms;
        View.ShowTimes([.. terms.TimeSlots.Select(slot => (slot.Value, Game.DescribeTime(slot.Timestamp)))]);
        if (terms.BlitzesLeft > 0)
            View.Count.MaxValue = terms.BlitzesLeft;
        View.Chance = terms.ChanceOfWinning;
        ShowPrices();

        // the server only refuses a request while another one between the two clubs is open
        bool hasOpenRequest = terms.WhyNoRequest != "";
        View.SendButton.Active = !hasOpenRequest;
        View.RequestButton.Active = hasOpenRequest;
        if (hasOpenRequest)
        {
            View.SendButton.Enabled = false;
            View.ShowRemark(terms.WhyNoRequest);
        }
        else
            ShowWhetherPlayable();
    }

    /// <summary>Shows what the match costs, and the bounties and stakes that the manager can choose.</summary>
    void ShowPrices()
    {
        View.Glintcoins.Show(Game.Manager.Glintcoins);
        View.ShowFees(terms.DefaultGlintcoinCost, terms.BlitzFee);
        View.Stake.Show(Stakes, terms.DefaultGlintcoinCost);
        View.Stake.Active = View.Kind == ChallengeKind.Exhibition;
        var payableBounties = terms.BountyChoices.TakeWhile(bounty => Game.CanPayBounty(bounty.Value));
        View.Bounty.Show(payableBounties.Select(bounty => (bounty.Label, "")));
        // if the opponent never plays for a bounty, the picker is hidden and a remark says why
        View.Bounty.Active = View.Kind == ChallengeKind.Friendly && terms.BountyChoices.Count > 1;
    }

    /// <summary>The possible stakes, the lowest first.</summary>
    List<ChallengeStakeChoice> Stakes => [.. terms.StakeChoices.OrderBy(stake => stake.Glintcoins)];

    void ShowWhetherPlayable()
    {
        string whyNot = WhyNotPlay;
        View.SendButton.SetEnabled(whyNot == "", whyNot);
        View.PlayOneButton.SetEnabled(whyNot == "", whyNot);
        var remarks = GetRemarks().Prepend(whyNot).Where(remark => remark != "");
        View.ShowRemark(string.Join(' ', remarks));
    }

    /// <summary>
    /// Why an instant match or a blitz can't be played now. Empty if it can, or if another kind of match is chosen.
    /// </summary>
    string WhyNotPlay =>
        View.Kind switch
        {
            ChallengeKind.Instant => terms.WhyNoInstant,
            ChallengeKind.Blitz when terms.SecondsUntilRested > 0 => BlitzData.DescribeRest(terms.SecondsUntilRested),
            _ => "",
        };

    /// <summary>Returns what the manager should know before sending the challenge.</summary>
    IEnumerable<string> GetRemarks()
    {
        bool isFriendly = View.Kind == ChallengeKind.Friendly;
        bool isInsteadOfRevenge = View.Kind == ChallengeKind.Blitz && Args.LineupMatchId > 0;
        if (isFriendly)
            yield return whyFriendly;
        bool needsAnswer = isFriendly || View.Kind == ChallengeKind.Exhibition;
        if (terms.IsManagerAway && needsAnswer)
            yield return terms.ManagerAwayMessage;
        if (isInsteadOfRevenge)
            yield return "A blitz doesn't count as revenge, so it can't win the victory kit.";

        // only one remark about what can be won
        if (!isFriendly && !terms.IsWinCounted)
            yield return "At full fitness, we're far stronger than they are. A win will earn little reputation, and won't count towards achievements.";
        else if (View.Kind == ChallengeKind.Exhibition && terms.StakeChoices.Count == 1)
            yield return "They won't play for a stake. They're afraid of losing!";
        else if (isFriendly && terms.BountyChoices.Count == 1)
            yield return ChallengeExtensions.NoBountyMessage;
    }

    async Task SendExhibition()
    {
        var challenge = new ChallengeForm
        {
            ChallengedTeamId = Rival.Id,
            Message = View.Message.Text,
            MatchPitchTypeId = View.Pitch.Id,
            Stake = Stakes[View.Stake.SelectedIndex].Glintcoins,
            Referral = Args.Referral,
            CanUseBorrowedPlayers = View.Borrowed.IsOn,
            MatchScheduledAt = View.StartTime,
        };
        await SendChallenge(ApiHelper.SubmitChallenge(challenge, View.Pitch.CustomPitchForm), "CHALLENGE");
    }

    async Task SendFriendly()
    {
        if (View.Message.Text == "")
        {
            Game.Dialogs.ShowToast("Please write a message");
            return;
        }
        if (terms.TimeSlots.Count == 0)
        {
            Game.Dialogs.ShowToast("There's no time that suits both clubs. Ask for an instant match instead!");
            return;
        }
        var request = ApiHelper.SubmitFriendlyMatchChallenge(
            Rival.Id,
            View.StartTime,
            View.Message.Text,
            terms.HostChoices[View.Host.SelectedIndex].TeamId,
            terms.BountyChoices[View.Bounty.SelectedIndex].Value,
            View.Borrowed.IsOn
        );
        await SendChallenge(request, "FRIENDLY");
    }

    async Task SendChallenge(ApiRequest<TeamPage> request, string kind)
    {
        var answer = await Request(request, refused: refusal =>
        {
            OfferGlintcoins(refusal, kind);
            // refresh the start times, because one of the clubs may now have another match at the chosen time
            KeepTermsCurrent();
        });
        if (answer == null)
            return;
        bool isOnRivalsPage = Game.Page?.Route is ToTeam page && page.Id == Rival.Id;
        if (isOnRivalsPage)
        {
            Close();
            Game.Frame?.RefreshAll();
        }
        else
            View.Go(new ToTeam(Rival.Id, "challenge_popup"));
        Game.Dialogs.ShowToast(answer);
    }

    async Task PlayInstantMatch()
    {
        var pitch = View.Pitch;
        var request = ApiHelper.SubmitInstantChallenge(Rival.Id, pitch.Id, Args.Referral, pitch.CustomPitchForm);
        var answer = await Request(request, refused: refusal => OfferGlintcoins(refusal, "INSTANT"));
        if (answer == null)
            return;
        View.Go(new ToMatch(answer.MatchId));
        Game.Dialogs.ShowToast(answer);
    }

    void OfferGlintcoins(ApiResponse refusal, string kind) =>
        Game.OfferGlintcoins(
            refusal,
            $"{kind}_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS",
            "Challenge_popup_buy_button"
        );

    async Task PlayBlitz(int matches, string log)
    {
        if (!Game.CheckGlintcoinsForBlitz(matches, terms.BlitzFee, log))
            return;
        var pitch = View.Pitch.IsCustom ? View.Pitch.CustomPitch : null;
        var blitz = new ToBlitz(Rival.Id, Rival.Name, Rival.User.ClubLogoUrl, matches, terms.BlitzFee, pitch);
        await Game.OpenPopup(blitz).UntilClosed();
        // refresh the terms, as fewer blitz matches are left now, and they may cost more
        await RefreshTerms();
    }
}
