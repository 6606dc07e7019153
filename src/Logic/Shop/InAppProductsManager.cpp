/*
 * Collects the products that are sold for real money and adds the store's prices to them.
 * AddProducts has to come first: FinishGameItemInfo hands the collected list to the Android
 * plugin, and FillGameItemInfo then takes one product per JSON text and looks it up in that list.
 * An empty text carries no product, only the word whether the answers have ended.
 */
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Ports/IInAppProductsManager.h"

#include <algorithm>

namespace {
    std::string GetText(const std::vector<JsonPart>& answer, std::string_view key)    // empty: missing, or no text
    {
        const auto part = std::ranges::find(answer, key, &JsonPart::key);
        // A part's text is raw JSON, so a string still has its quotes. Numbers and null fail this
        // test and are never parsed as strings.
        return part != answer.end() && part->text.starts_with('"') ? FromJson<std::string>(part->text) : "";
    }

    // Lives as long as the program: prices stay the same when the player logs in anew.
    class InAppProductsManager final : public IInAppProductsManager {
    public:
        void AddProducts(const ShopProducts& products) override
        {
            // A known id is skipped, so adding the same shop twice makes no duplicates and keeps
            // the prices already merged.
            for (const std::shared_ptr<ShopProduct>& product : products)
                if (!FindProduct(product->_id))
                    _products.push_back(std::make_shared<InAppProductInfo>(InAppProductInfo{.id = product->_id,
                        .enterId = product->entProductId,
                        .apCode = product->codeAP,
                        .goCode = product->codeGO}));
        }
        std::vector<std::shared_ptr<InAppProductInfo>> GetProducts() const override { return _products; }
        std::shared_ptr<InAppProductInfo> FindProduct(int productId) const override
        {
            const auto found = std::ranges::find(_products, productId, &InAppProductInfo::id);
            return found == _products.end() ? nullptr : *found;
        }
        bool CompleteAsyncLoad() const override { return _syncComplete; }
        void FinishGameItemInfo() override
        {
            // On other platforms nothing is requested here.
            if (QvApplication::IsMobileAndroid())
                QvAndroidPlugin::RequestAndroidProductInfo(_products);
        }
        void FillGameItemInfo(std::string_view jsonObj, bool ended) override
        {
            if (jsonObj.empty()) {
                // Once set, the flag stays set; a later empty text with ended false does not clear
                // it.
                _syncComplete |= ended;
                return;
            }
            const std::vector<JsonPart> answer = SplitJson(jsonObj);
            const std::string code = GetText(answer, "productId");
            // The store names a product by its goCode, not by the id that FindProduct uses.
            const auto product = std::ranges::find(_products, code, &InAppProductInfo::goCode);
            // Without the check for an empty code, an answer lacking productId could match a
            // product that has no goCode.
            if (!code.empty() && product != _products.end())
                (*product)->MergeAndroidProductInfo(ParseInt(GetText(answer, "price_amount_micros")).value_or(0),
                    GetText(answer, "price_currency_code"), GetText(answer, "price"));
        }

    private:
        std::vector<std::shared_ptr<InAppProductInfo>> _products;
        bool _syncComplete = false;    // the store has answered for all of them
    } inAppProducts;
}

// Registers an object of namespace scope, which no session creates or destroys.
AT_START([] { IInAppProductsManager::Fill(&inAppProducts); })
