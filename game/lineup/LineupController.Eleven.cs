namespace Vantrel.Game;

/// <summary>Who plays. A place on the photo is a place in the batting order.</summary>
public sealed partial class LineupController
{
    /// <summary>What is said of an empty bench, by its tabs.</summary>
    static readonly string[] nobody = ["Nobody waits on the bench.", "No batsman waits on the bench.", "No bowler waits on the bench."];

    PlayerSort sort = PlayerSort.Stars;

    /// <summary>Whom the manager has tapped on the photo, and whom on the bench.</summary>
    PhotoPlayer? leaving;
    Player? coming;

    ElevenStep ElevenStep => View.Eleven;

    void WireEleven()
    {
        foreach (var (i, place) in ElevenStep.Photo.Places.Index())
        {
            place.Pressed = () =>
            {
                leaving = leaving == place ? null : place;
                if (coming != null) Exchange(i, coming);
                ShowEleven();
            };
            place.Brought = player =>
            {
                Exchange(i, player);
                ShowEleven();
            };
        }
        ElevenStep.HasTools = Game.HasLineupTools;
        ElevenStep.Toss.Changed += toss => First.Toss = toss;
        ElevenStep.Captain.Pressed = () => Name(player => First.CaptainId = player.Id);
        ElevenStep.Keeper.Pressed = () => Name(player => First.WicketKeeperId = player.Id);
        Wire(ElevenStep.Info, () => Show(new PlayerPopup(coming ?? leaving!.Player!)), "SET_TACTICS_PLAYER_PANEL_CLICKED");
        ElevenStep.Roles.Changed += tab => Sort(PlayerSort.Of(tab));
        ElevenStep.Sort.Pressed = () => PlayerSort.Ask(Game, Sort, sort);
        Wire(ElevenStep.Form, () =>
        {
            Game.SeesForm = !Game.SeesForm;
            ShowEleven();
        }, "LINEUP_XI_FORM_TOGGLE_CLICKED", onlyNew: true);
        ElevenStep.Refresh.Pressed = ElevenStep.Refresh.Denied = () => Game.Open(new ToFormRefresh
        {
            Refreshed = () => Run(LoadSquad),
        });
    }

    void Sort(PlayerSort by)
    {
        sort = by;
        ShowEleven();
        ElevenStep.ToStart();
    }

    void Name(Action<Player> name)
    {
        name(leaving!.Player!);
        ShowEleven();
    }

    void Exchange(int place, Player player)
    {
        Game.Events.Log("SET_LINEUP_PLAYING_ELEVEN_TOGGLE_CLICKED");
        Game.Events.LogNewUser("LINEUP_XI_PLAYER_CLICKED");
        Lineup.Exchange(place, player);
        (leaving, coming) = (null, null);
        Game.Dialogs.HideToast();
    }

    /// <summary>Whoever has chosen a player, and doesn't want to exchange him after all, doesn't want to leave either.</summary>
    /// <returns>Whether anybody was chosen.</returns>
    bool Unchoose()
    {
        if (View.Steps.Chosen != Eleven || leaving == null && coming == null) return false;
        (leaving, coming) = (null, null);
        ShowEleven();
        return true;
    }

    /// <summary>Who plays, and how strong both sides are: in their form, if the manager wants to see that.</summary>
    /// <returns>The own side's strength.</returns>
    (float Batting, float Bowling) ShowSide(TeamPhoto photo)
    {
        bool inForm = Game.SeesForm;
        photo.Show(Lineup.Side, First.CaptainId, First.WicketKeeperId);
        foreach (var place in photo.Places) place.InForm = inForm;
        var strength = Strength(Lineup.Side, inForm);
        photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Data.OpponentLogoUrl);
        photo.Strength.Show(strength, OpponentStrength(inForm));
        return strength;
    }

    protected override void ShowEleven()
    {
        // he may have left the club, or have another form by now
        coming = coming == null ? null : Lineup.PlayerOf(coming.Id);
        var side = Lineup.Side;
        bool inForm = ElevenStep.Form.On = Game.SeesForm;
        var strength = ShowSide(ElevenStep.Photo);
        ElevenStep.Toss.Chosen = First.Toss;
        ElevenStep.Sort.Text = sort.Told;
        ElevenStep.Choose(leaving, coming);
        ElevenStep.Keeper.Offer(leaving?.Player is not { } chosen || !Lineup.Bowls(chosen), "You cannot select a bowler as your wicket keeper.");
        var bench = Data.Players.Where(player => !Array.Exists(side, one => one?.Id == player.Id)).ToList();
        var shown = sort.Sort(bench.Where(player => PlayerSort.Shows(player, ElevenStep.Roles.Chosen, Data.Players)), inForm).ToList();
        // one thing at a time: the next is told when he has seen to this one
        ElevenStep.Missing.Text = Missing.FirstOrDefault(shown.Count > 0 ? "" : nobody[ElevenStep.Roles.Chosen]);
        ElevenStep.Missing.Active = ElevenStep.Missing.Text != "";
        ElevenStep.Bench.Show(MissedFirst(shown), (card, player) =>
        {
            var gain = leaving?.Player is { } goes ? GainBy(player, goes) : (BenchCard.Exchange?)null;
            card.Show(player, PlayerSort.CraftOf(ElevenStep.Roles.Chosen), inForm, sort.Figure(player), gain);
            card.Lit = player == coming;
            card.Pressed = () =>
            {
                int free = leaving == null ? Array.IndexOf(Lineup.Side, null) : ElevenStep.Photo.Places.ToList().IndexOf(leaving);
                if (free >= 0) Exchange(free, player);
                else coming = coming == player ? null : player;
                ShowEleven();
            };
        });
        Tell();

        BenchCard.Exchange GainBy(Player comes, Player goes)
        {
            Player?[] after = [.. side.Select(player => player == goes ? comes : player)];
            var (batting, bowling) = Strength(after, inForm);
            float? keeping = goes.Id == First.WicketKeeperId ? Lineup.BestGloves(after, inForm) - goes.StarsFor(Craft.Keeping, inForm) : null;
            return new(batting - strength.Batting, bowling - strength.Bowling, keeping);
        }
    }
}
