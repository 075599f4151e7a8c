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
    TeamPage offer = new();
    Routine? termsUpdate;

    /// <summary>
    /// Why a friendly is offered instead of the match type that the manager chose. Empty if that type is possible.
    /// </summary>
    string whyFriendly = "";

    Team Rival => offer.ChallengedTeam;
    bool IsAgainstAllStars => Args.ChallengeType == "All_Star_Instant";

    protected override void OnStart()
    {
        View.Kinds.Active = !IsAgainstAllStars;
        View.Kind =
            IsAgainstAllStars ? ChallengeKind.Instant
            : Enum.TryParse<ChallengeKind>(Args.ChallengeType, out var kind) ? kind
            : ChallengeKind.Exhibition;
        View.Kinds.Changed += _ =>
        {
            if (View.Kind == ChallengeKind.Blitz)
                Game.Events.LogPurchase("CHALLENGE_POPUP_BLITZ_CLICKED");
            KeepTermsCurrent();
        };
        View.SendButton.Pressed = () =>
            Run(() =>
                View.Kind switch
                {
                    ChallengeKind.Friendly => SendFriendly(),
                    ChallengeKind.Instant => PlaySoon(),
                    ChallengeKind.Blitz => PlayBlitz(View.Count.Value, $"PLAY_{View.Count.Value}x"),
                    _ => SendExhibition(),
                }
            );
        View.PlayOneButton.Pressed = () => Run(() => PlayBlitz(1, "PLAY_1"));
        Wire(View.RequestButton, new ToPendingRequests());
        LoadTerms();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshTerms);
    }

    /// <summary>
    /// Refreshes the terms of the match. Either team may have changed, or the other manager may have sent a request or
    /// withdrawn one.
    /// </summary>
    async Task RefreshTerms()
    {
        var asked = TermsRequest;
        if (Rival.Id == 0 || View.SendButton.Locked)
            return;
        var terms = await Request(asked, quiet: true, refused: _ => { });
        if (asked.Equals(TermsRequest) && (terms != null || View.SendButton.Enabled))
            KeepTermsCurrent(terms);
    }

    /// <summary>
    /// Loads the terms of the chosen kind of match. If the server refuses that kind, offers a friendly instead.
    /// </summary>
    void LoadTerms() => Load(View, TermsRequest, Show, refused: refusal =>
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
            _ => IsAgainstAllStars
                ? ApiHelper.GetAllStarMatchOptions(Args.TeamId)
                : ApiHelper.GetInstantMatchOptions(Args.TeamId),
        };

    void Show(TeamPage offer)
    {
        KeepTermsCurrent(offer);
        var own = offer.CurrentUserData;
        View.Kinds.Children[(int)ChallengeKind.Blitz].Active = !offer.HideBlitz;
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, Rival.User.ClubLogoUrl, Rival.Name);
        View.Versus.Shirts = (Shirts.Of(own.ShirtType), Shirts.Of(offer.ChallengedTeamShirtType));
        View.Pitch.RememberedName = PersistDraft(() => View.Pitch.RememberedName, "pitch");
        View.Pitch.Show(offer.PitchChoices);
        View.Host.Show(offer.HostChoices.Select(host => (host.TeamId == own.TeamId ? "Home" : "Away", host.Label)));
        Game.Dialogs.ConfirmDiscarding(View, "Your message hasn't been sent yet.", () => View.Message.Text);
    }

    /// <summary>
    /// Shows the terms of the chosen kind of match, and requests them again whenever the earliest possible start time
    /// has passed.
    /// </summary>
    /// <param name="terms">The terms to start with, or null to request them.</param>
    void KeepTermsCurrent(TeamPage? terms = null)
    {
        // stop updating the terms for the kind of match that was chosen before
        termsUpdate?.Stop();
        termsUpdate = Run(async () =>
        {
            // locked until the terms have loaded, so that nobody pays a price they haven't seen
            View.SendButton.Locked = View.PlayOneButton.Locked = terms == null;
            // if this kind of match isn't possible against the club, sending stays disabled and the reason stays
            // visible
            terms ??= await Request(TermsRequest, refused: answer => View.ShowRemark(answer.GetErrorMessage()));
            View.SendButton.Locked = View.PlayOneButton.Locked = false;
            View.SendButton.Enabled = View.PlayOneButton.Enabled = terms != null;
            while (terms != null)
            {
                ShowTerms(terms);
                if (terms.TimeSlotsTimeLeft == 0)
                    return;
                await Countdown(
                    terms.SecondsUntilRested > 0
                        ? Math.Min(terms.SecondsUntilRested, terms.TimeSlotsTimeLeft)
                        : terms.TimeSlotsTimeLeft
                );
                terms = await Request(TermsRequest, quiet: true, refused: _ => { });
            }
        });
    }

    void ShowTerms(TeamPage offer)
    {
        this.offer = offer;
        View.ShowTimes([.. offer.TimeSlots.Select(slot => (slot.Value, Game.DescribeTime(slot.Timestamp)))]);
        if (offer.BlitzesLeft > 0)
            View.Count.MaxValue = offer.BlitzesLeft;
        View.Glintcoins.Show(Game.Manager.Glintcoins);
        View.ShowFees(offer.DefaultGlintcoinCost, offer.BlitzFee);
        View.Chance = offer.ChanceOfWinning;
        View.Bounty.Show(
            offer
                .BountyChoices.TakeWhile(bounty => Game.CanPayBounty(bounty.Value))
                .Select(bounty => (bounty.Label, ""))
        );
        // if the opponent never plays for a bounty, the picker is hidden and a remark says why
        View.Bounty.Active = View.Kind == ChallengeKind.Friendly && offer.BountyChoices.Count > 1;
        View.Stake.Show([.. offer.StakeChoices.OrderBy(option => option.Glintcoins)], offer.DefaultGlintcoinCost);
        View.SendButton.Active = offer.WhyNoRequest == "";
        View.RequestButton.Active = offer.WhyNoRequest != "";
        if (offer.WhyNoRequest != "")
        {
            View.SendButton.Enabled = false;
            View.ShowRemark(offer.WhyNoRequest);
            return;
        }
        string whyNot = WhyNotPlay;
        View.SendButton.SetEnabled(whyNot == "", whyNot);
        View.PlayOneButton.SetEnabled(whyNot == "", whyNot);
        View.ShowRemark(string.Join(' ', Remarks.Prepend(whyNot).Where(words => words != "")));
    }

    /// <summary>
    /// Why an instant match or a blitz can't be played now. Empty if it can, or if another kind of match is chosen.
    /// </summary>
    string WhyNotPlay =>
        View.Kind switch
        {
            ChallengeKind.Instant => offer.WhyNoInstant,
            ChallengeKind.Blitz when offer.SecondsUntilRested > 0 => BlitzData.DescribeRest(offer.SecondsUntilRested),
            _ => "",
        };

    /// <summary>What the manager should know before sending the challenge.</summary>
    IEnumerable<string> Remarks
    {
        get
        {
            if (View.Kind == ChallengeKind.Friendly)
                yield return whyFriendly;
            if (offer.IsManagerAway)
                yield return offer.ManagerAwayMessage;
            if (View.Kind == ChallengeKind.Blitz && Args.LineupMatchId > 0)
                yield return "A blitz doesn't count as revenge, so it can't win the victory kit.";
            if (View.Kind != ChallengeKind.Friendly && !offer.IsWinCounted)
                yield return "At full fitness, we're far stronger than they are. A win will earn little, and won't count towards achievements.";
            else if (View.Kind == ChallengeKind.Exhibition && offer.StakeChoices.Count == 1)
                yield return "They won't play for a stake. They're afraid of losing!";
            else if (View.Kind == ChallengeKind.Friendly && offer.BountyChoices.Count == 1)
                yield return ChallengeExtensions.NoBountyMessage;
        }
    }

    async Task SendExhibition()
    {
        var stakes = offer.StakeChoices.OrderBy(option => option.Glintcoins).ToList();
        var challenge = new ChallengeForm
        {
            ChallengedTeamId = Rival.Id,
            Message = View.Message.Text,
            MatchPitchTypeId = View.Pitch.Id,
            Stake = stakes[View.Stake.SelectedIndex].Glintcoins,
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
        if (offer.TimeSlots.Count == 0)
        {
            Game.Dialogs.ShowToast("There's no time that suits both clubs. Ask for an instant match instead!");
            return;
        }
        await SendChallenge(
            ApiHelper.SubmitFriendlyMatchChallenge(
                Rival.Id,
                View.StartTime,
                View.Message.Text,
                offer.HostChoices[View.Host.SelectedIndex].TeamId,
                offer.BountyChoices[View.Bounty.SelectedIndex].Value,
                View.Borrowed.IsOn
            ),
            "FRIENDLY"
        );
    }

    async Task SendChallenge(ApiRequest<TeamPage> request, string kind)
    {
        if (await Request(request, refused: answer =>
            {
                Game.OfferGlintcoins(
                    answer,
                    $"{kind}_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS",
                    "Challenge_popup_buy_button"
                );
                // refresh the start times, because one of the clubs may now have another match at the chosen time
                KeepTermsCurrent();
            }) is not { } sent)
            return;
        if (Game.Page?.Route is ToTeam { Id: var shown } && shown == Rival.Id)
        {
            Close();
            Game.Frame?.RefreshAll();
        }
        else
            View.Go(new ToTeam(Rival.Id, "challenge_popup"));
        Game.Dialogs.ShowToast(sent);
    }

    async Task PlaySoon()
    {
        if (
            await Request(
                ApiHelper.SubmitInstantChallenge(Rival.Id, View.Pitch.Id, Args.Referral, View.Pitch.CustomPitchForm),
                refused: answer =>
                    Game.OfferGlintcoins(
                        answer,
                        "INSTANT_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS",
                        "Challenge_popup_buy_button"
                    )
            )
            is not { } planned
        )
            return;
        View.Go(new ToMatch(planned.MatchId));
        Game.Dialogs.ShowToast(planned);
    }

    async Task PlayBlitz(int matches, string log)
    {
        if (!Game.CanPlayBlitz(matches, offer.BlitzFee, log))
            return;
        var pitch = View.Pitch.Id == -1 ? View.Pitch.CustomPitch : null;
        await Game.OpenPopup(new ToBlitz(Rival.Id, Rival.Name, Rival.User.ClubLogoUrl, matches, offer.BlitzFee, pitch))
            .UntilClosed();
        // refresh the terms, as fewer blitz matches are left now, and they may cost more
        await RefreshTerms();
    }
}
