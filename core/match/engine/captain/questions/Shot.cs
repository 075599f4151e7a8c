namespace Vantrel.Core;

/// <summary>The batsman's choice for the next ball, in a match in which every ball is aimed.</summary>
/// <param name="Sector">The sector at which he aims, counted from 0.</param>
/// <param name="TakesPowerplay">Whether to take the powerplay, if it hasn't been used. A powerplay always starts at the
/// beginning of an over.</param>
public readonly record struct Shot(int Sector, bool TakesPowerplay)
{
    const string ProposedSector = "default_segment_index";
    const string Offer = "show_powerplay_button";
    const string Taken = "has_taken_powerplay_already";
    const string Selected = "selcted_sector_id";
    const string Powerplay = "has_selected_powerplay";

    internal NamedValues ToQuestion(bool offersPowerplay) =>
        new()
        {
            IntValues = { [ProposedSector] = Sector },
            BoolValues = { [Offer] = offersPowerplay, [Taken] = TakesPowerplay },
        };

    public static Shot ReadProposal(MatchEvent question) =>
        new(question.DefaultChoice.GetInt(ProposedSector, 0), question.DefaultChoice.GetBool(Taken, false));

    public static bool OffersPowerplay(MatchEvent question) => question.DefaultChoice.GetBool(Offer, false);

    public NamedValues ToAnswer() =>
        new() { IntValues = { [Selected] = Sector }, BoolValues = { [Powerplay] = TakesPowerplay } };

    internal static Shot ReadAnswer(NamedValues? decision, Shot proposed) =>
        decision == null
            ? proposed
            : new(
                decision.GetInt(Selected, proposed.Sector) is >= 0 and < Match.Sectors and var sector
                    ? sector
                    : proposed.Sector,
                decision.GetBool(Powerplay, proposed.TakesPowerplay)
            );
}
