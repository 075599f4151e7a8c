namespace Vantrel.Core;

/// <summary>Something that the shop sells for a while.</summary>
public sealed class ApplicableOffer
{
    public int offer_id;

    /// <summary>-99 while its end isn't settled; then <see cref="dummy_time_left_to_buy_offer"/> is shown.</summary>
    public int time_left_to_buy_offer;
    public int quantity;
    public int dummy_time_left_to_buy_offer;
    public string offer_image = "";
    public string product_id = "";
    public bool should_open_store;
    public string price = "Rs. 0.01";
}

/// <summary>An offer without a product id is none.</summary>
public sealed class UserApplicableOfferData : _ResponseDataModel
{
    public string booster_popup_image = "";
    public ApplicableOffer applicable_offer = new();
}
