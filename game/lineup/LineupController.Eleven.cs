namespace Vantrel.Game;

/// <summary>The first step: choosing the eleven. A place on the photo is a place in the batting order.</summary>
public sealed partial class LineupController
{
    /// <summary>The texts for an empty bench, by tab.</summary>
    static readonly string[] nobody = ["Nobody waits on the bench.", "No batsman waits on the bench.", "No bowler waits on the bench."];

    PlayerSort sort = PlayerSort.Stars;

    /// <summary>The place on the photo and the player on the bench that the manager has tapped for an exchange. Null if none.</summary>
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

    /// <summary>Clears the tapped player. As long as there is one, going back only does this, and doesn't leave the step.</summary>
    /// <returns>Whether a player was tapped.</returns>
    bool Unchoose()
    {
        if (View.Steps.Chosen != Eleven || leaving == null && coming == null) return false;
        (leaving, coming) = (null, null);
        ShowEleven();
        return true;
    }

    /// <summary>Shows the eleven and the strength of both sides, with form and fitness included if the manager has chosen that.</summary>
    /// <returns>The strength of the manager's own side.</returns>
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
        // the player may have left the club, and form may have changed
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
        // one note at a time: the next appears when this one has been dealt with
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
