namespace Vantrel.Game;

/// <param name="ChallengeType">The name of a <see cref="ChallengeKind"/>, "Challenge" for an exhibition, or "All_Star_Instant".</param>
/// <param name="LineupMatchId">The lost match for which the manager wants revenge, or -1.</param>
[Page("ChallengeMatchModalBg", "Challenge", Icon.SwordCross, Place = PagePlace.Above)]
public sealed record ToChallenge(int TeamId, string ChallengeType, string Referral = "", int LineupMatchId = -1) : Route
{
    protected internal override Route For(GameManager game) => ChallengeType == nameof(ChallengeKind.Revenge) ? new ToRevenge(LineupMatchId, Referral) : this;
}

/// <summary>Lets the manager ask another manager for a match, or play against their club at once.</summary>
public sealed class ChallengeController : BaseController<ChallengeView, ToChallenge>
{
    TeamPage offer = new();
    Routine? asking;

    /// <summary>Why a friendly is offered instead of the kind that the manager asked for. Empty if the kind hasn't changed.</summary>
    string whyFriendly = "";

    Team Rival => offer.ChallengedTeam;
    bool IsAgainstAllStars => Args.ChallengeType == "All_Star_Instant";

    protected override void Start()
    {
        View.Kinds.Active = !IsAgainstAllStars;
        View.Kind = IsAgainstAllStars ? ChallengeKind.Instant : Enum.TryParse<ChallengeKind>(Args.ChallengeType, out var kind) ? kind
            : ChallengeKind.Exhibition;
        View.Kinds.Changed += _ =>
        {
            if (View.Kind == ChallengeKind.Blitz) Game.Events.LogPurchase("CHALLENGE_POPUP_BLITZ_CLICKED");
            FollowTerms();
        };
        View.Send.Pressed = () => Run(() => View.Kind switch
        {
            ChallengeKind.Friendly => SendFriendly(),
            ChallengeKind.Instant => PlaySoon(),
            ChallengeKind.Blitz => Blitz(View.Count.Value, $"PLAY_{View.Count.Value}x"),
            _ => SendExhibition(),
        });
        View.PlayOne.Pressed = () => Run(() => Blitz(1, "PLAY_1"));
        Wire(View.ToRequest, new ToPendingRequests());
        Open();
        Follow(Rooms.OfManager(Game.Manager.UserId), LookAgain);
    }

    /// <summary>Refreshes the terms: either team may have changed, and the other manager may have sent a request or withdrawn one.</summary>
    async Task LookAgain()
    {
        var asked = Setup;
        if (Rival.Id == 0 || View.Send.Locked) return;
        var terms = await Request(asked, quiet: true, refused: _ => { });
        if (asked.Equals(Setup) && (terms != null || View.Send.Enabled)) FollowTerms(terms);
    }

    /// <summary>Loads the terms. If the server refuses a match for Glintcoins, offers a friendly instead.</summary>
    void Open() => Load(View, Setup, Show, refused: refusal =>
    {
        if (IsAgainstAllStars || View.Kind == ChallengeKind.Friendly) return;
        (whyFriendly, View.Kind) = (refusal.GetErrorMessage(), ChallengeKind.Friendly);
        Open();
    });

    /// <summary>The request for the terms of the chosen kind.</summary>
    Address<TeamPage> Setup => View.Kind switch
    {
        ChallengeKind.Exhibition => ApiHelper.TeamExhibitionChallengeActivity(Args.TeamId),
        ChallengeKind.Friendly => ApiHelper.TeamChallengeActivity(Args.TeamId),
        _ => IsAgainstAllStars ? ApiHelper.RecentMatchLeagueAstInstantChallenge(Args.TeamId) : ApiHelper.RecentMatchPlayNowInstantChallenge(Args.TeamId),
    };

    void Show(TeamPage offer)
    {
        FollowTerms(offer);
        var own = offer.CurrentUserData;
        View.Kinds.Children[(int)ChallengeKind.Blitz].Active = !offer.HideBlitz;
        View.Versus.Show(own.ClubLogoUrl, own.TeamName, Rival.User.ClubLogoUrl, Rival.Name);
        View.Versus.Shirts = (Jersey.KitOf(own.JerseyType), Jersey.KitOf(offer.TeamJerseyType));
        View.Pitch.Remembered = KeepUnsent(() => View.Pitch.Remembered, "pitch");
        View.Pitch.Show(offer.PitchChoices);
        View.Host.Show(offer.HostChoices.Select(host => (host.TeamId == own.TeamId ? "At home" : "Away", host.Label)));
        Game.Dialogs.Guard(View, "They only get your words when you send them.", () => View.Message.Text);
    }

    /// <summary>Shows the terms of the chosen kind, and requests them again whenever the first possible start time has passed.</summary>
    /// <param name="terms">The terms to begin with, or null to request them.</param>
    void FollowTerms(TeamPage? terms = null)
    {
        // stop following the terms of the kind that was chosen before
        asking?.Stop();
        asking = Run(async () =>
        {
            // locked until the terms are there, so that nobody pays a price that they haven't seen
            View.Send.Locked = View.PlayOne.Locked = terms == null;
            // if this kind of match isn't possible against the club, sending stays disabled and the reason stays visible
            terms ??= await Request(Setup, refused: answer => View.Remark(answer.GetErrorMessage()));
            View.Send.Locked = View.PlayOne.Locked = false;
            View.Send.Enabled = View.PlayOne.Enabled = terms != null;
            while (terms != null)
            {
                ShowTerms(terms);
                if (terms.TimeSlotsTimeLeft == 0) return;
                await Due(terms.TimeToRest > 0 ? Math.Min(terms.TimeToRest, terms.TimeSlotsTimeLeft) : terms.TimeSlotsTimeLeft);
                terms = await Request(Setup, quiet: true, refused: _ => { });
            }
        });
    }

    void ShowTerms(TeamPage offer)
    {
        this.offer = offer;
        View.ShowTimes([.. offer.TimeSlots.Select(slot => (slot.TimeSlot, Game.WhenIs(slot.Timestamp)))]);
        if (offer.BlitzesLeft > 0) View.Count.Most = offer.BlitzesLeft;
        View.Glintcoins.Show(Game.Manager.Credits);
        View.Show(offer.DefaultCreditCost, offer.BlitzMatchCreditsMultiplier);
        View.Chance = offer.ChanceOfWinning;
        View.Bounty.Show(offer.BountyChoices.TakeWhile(bounty => Game.HasBounty(bounty.Value)).Select(bounty => (bounty.Label, "")));
        // if the opponent plays for no bounty, a remark says so instead
        View.Bounty.Active = View.Kind == ChallengeKind.Friendly && offer.BountyChoices.Count > 1;
        View.Stake.Show([.. offer.BetOptions.OrderBy(option => option.Credits)], offer.DefaultCreditCost);
        (View.Send.Active, View.ToRequest.Active) = (offer.WhyNoRequest == "", offer.WhyNoRequest != "");
        if (offer.WhyNoRequest != "")
        {
            View.Send.Enabled = false;
            View.Remark(offer.WhyNoRequest);
            return;
        }
        string whyNot = WhyNotNow;
        View.Send.Offer(whyNot == "", whyNot);
        View.PlayOne.Offer(whyNot == "", whyNot);
        View.Remark(string.Join(' ', Remarks.Prepend(whyNot).Where(words => words != "")));
    }

    /// <summary>Why an instant match or a blitz can't be played now. Empty if it can, and for all other kinds.</summary>
    string WhyNotNow => View.Kind switch
    {
        ChallengeKind.Instant => offer.WhyNoInstant,
        ChallengeKind.Blitz when offer.TimeToRest > 0 => BlitzData.Tired(offer.TimeToRest),
        _ => "",
    };

    /// <summary>What the manager should know before sending the challenge.</summary>
    IEnumerable<string> Remarks
    {
        get
        {
            if (View.Kind == ChallengeKind.Friendly) yield return whyFriendly;
            if (offer.ShowOneMonthOldMessage) yield return offer.OneMonthOldMessage;
            if (View.Kind == ChallengeKind.Blitz && Args.LineupMatchId > 0) yield return "A blitz is no revenge: it wins no victory kit.";
            if (View.Kind != ChallengeKind.Friendly && !offer.WillAchievementsGetCount)
                yield return "Fully fit, we have far more stars: a win hardly counts, and not for achievements.";
            else if (View.Kind == ChallengeKind.Exhibition && offer.BetOptions.Count == 1)
                yield return "They won't play for a stake: they are afraid to lose.";
            else if (View.Kind == ChallengeKind.Friendly && offer.BountyChoices.Count == 1) yield return Challenging.NoBounty;
        }
    }

    async Task SendExhibition()
    {
        var stakes = offer.BetOptions.OrderBy(option => option.Credits).ToList();
        var challenge = new ChallengeForm
        {
            ChallengedTeamId = Rival.Id, Message = View.Message.Text, MatchPitchTypeId = View.Pitch.Id, BetCredits = stakes[View.Stake.Chosen].Credits,
            Referral = Args.Referral, TakeLoanPlayer = View.Borrowed.On, MatchScheduledAt = View.Moment,
        };
        await Ask(ApiHelper.SubmitChallenge(challenge, View.Pitch.OwnForm), "CHALLENGE");
    }

    async Task SendFriendly()
    {
        if (View.Message.Text == "")
        {
            Game.Dialogs.ShowToast("Please fill the message box");
            return;
        }
        if (offer.TimeSlots.Count == 0)
        {
            Game.Dialogs.ShowToast("There is no time at which both clubs are free. Ask them for an instant match!");
            return;
        }
        await Ask(
            ApiHelper.SubmitFriendlyMatchChallenge(
                Rival.Id, View.Moment, View.Message.Text, offer.HostChoices[View.Host.Chosen].TeamId,
                offer.BountyChoices[View.Bounty.Chosen].Value, View.Borrowed.On),
            "FRIENDLY");
    }

    async Task Ask(Address<TeamPage> address, string kind)
    {
        if (await Request(address, refused: answer =>
        {
            Game.OfferGlintcoins(answer, $"{kind}_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS", "Challenge_popup_buy_button");
            // one of the two clubs may have planned another match for that time
            FollowTerms();
        }) is not { } sent) return;
        if (Game.Page?.Route is ToTeam { Id: var shown } && shown == Rival.Id)
        {
            Close();
            Game.Frame?.ShowAgain();
        }
        else View.Go(new ToTeam(Rival.Id, "challenge_popup"));
        Game.Dialogs.ShowToast(sent);
    }

    async Task PlaySoon()
    {
        if (await Request(ApiHelper.SubmitInstanceChallenge(Rival.Id, View.Pitch.Id, Args.Referral, View.Pitch.OwnForm),
            refused: answer =>
                Game.OfferGlintcoins(answer, "INSTANT_MATCH_SENT_FAILED_INSUFFICIENT_GLINTCOINS", "Challenge_popup_buy_button")) is not { } planned) return;
        View.Go(new ToMatch(planned.MatchId));
        Game.Dialogs.ShowToast(planned);
    }

    async Task Blitz(int matches, string log)
    {
        if (!Game.CanPlayBlitz(matches, offer.BlitzMatchCreditsMultiplier, log)) return;
        var pitch = View.Pitch.Id == -1 ? View.Pitch.Own : null;
        await Game.Open(new ToBlitz(Rival.Id, Rival.Name, Rival.User.ClubLogoUrl, matches, offer.BlitzMatchCreditsMultiplier, pitch)).Left();
        // fewer blitz matches are left now, and they may cost more
        await LookAgain();
    }
}
