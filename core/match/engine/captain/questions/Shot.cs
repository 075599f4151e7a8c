namespace Vantrel.Core;

/// <summary>The batsman's choice for the next ball, in a match in which every ball is aimed.</summary>
/// <param name="Sector">The sector at which he aims, counted from 0.</param>
/// <param name="TakesPowerplay">Whether to take the powerplay, if it hasn't been used. It starts at the beginning of an over.</param>
public readonly record struct Shot(int Sector, bool TakesPowerplay)
{
    const string ProposedSector = "default_segment_index", Offer = "show_powerplay_button", Taken = "has_taken_powerplay_already";
    const string Selected = "selcted_sector_id", Powerplay = "has_selected_powerplay";

    internal Bundle ToQuestion(bool offersPowerplay) =>
        new() { IntVals = { [ProposedSector] = Sector }, BoolVals = { [Offer] = offersPowerplay, [Taken] = TakesPowerplay } };

    public static Shot ReadProposal(MatchEvent question) =>
        new(question.DefaultChoiceData.GetInt(ProposedSector, 0), question.DefaultChoiceData.GetBool(Taken, false));

    public static bool OffersPowerplay(MatchEvent question) => question.DefaultChoiceData.GetBool(Offer, false);

    public Bundle ToAnswer() => new() { IntVals = { [Selected] = Sector }, BoolVals = { [Powerplay] = TakesPowerplay } };

    internal static Shot ReadAnswer(Bundle? decision, Shot proposed) => decision == null ? proposed : new(
        decision.GetInt(Selected, proposed.Sector) is >= 0 and < Match.Sectors and var sector ? sector : proposed.Sector,
        decision.GetBool(Powerplay, proposed.TakesPowerplay));
}
