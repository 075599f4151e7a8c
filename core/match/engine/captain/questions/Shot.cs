namespace Vantrel.Core;

/// <summary>The batsman's choice for the next ball, in a match in which every ball is aimed.</summary>
/// <param name="Sector">The sector at which he aims, counted from 0.</param>
/// <param name="TakesPowerplay">Whether to take the powerplay, if it hasn't been used. A powerplay always starts at the
/// beginning of an over.</param>
public readonly record struct Shot(int Sector, bool TakesPowerplay)
{
    const string ProposedSectorKey = "default_segment_index";
    const string OfferKey = "show_powerplay_button";
    const string ProposedPowerplayKey = "has_taken_powerplay_already";
    const string SectorKey = "selcted_sector_id";
    const string PowerplayKey = "has_selected_powerplay";

    internal NamedValues ToQuestion(bool offersPowerplay) =>
        new()
        {
            IntValues = { [ProposedSectorKey] = Sector },
            BoolValues = { [OfferKey] = offersPowerplay, [ProposedPowerplayKey] = TakesPowerplay },
        };

    public static Shot ReadProposal(MatchEvent question) =>
        new(
            question.DefaultChoice.GetInt(ProposedSectorKey, 0),
            question.DefaultChoice.GetBool(ProposedPowerplayKey, false)
        );

    public static bool OffersPowerplay(MatchEvent question) => question.DefaultChoice.GetBool(OfferKey, false);

    public NamedValues ToAnswer() =>
        new() { IntValues = { [SectorKey] = Sector }, BoolValues = { [PowerplayKey] = TakesPowerplay } };

    internal static Shot ReadAnswer(NamedValues? decision, Shot proposed)
    {
        if (decision == null)
            return proposed;
        int sector = decision.GetInt(SectorKey, proposed.Sector);
        bool isSectorValid = sector is >= 0 and < Match.Sectors;
        return new(isSectorValid ? sector : proposed.Sector, decision.GetBool(PowerplayKey, proposed.TakesPowerplay));
    }
}
