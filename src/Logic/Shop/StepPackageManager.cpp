/*
 * Holds two things side by side: a product list that is replaced as a whole from the player's
 * status, and purchase statuses kept by product id, set singly or in bulk. Neither updates the
 * other, so a product may be found without a status and the reverse. Both lookups answer null for
 * an unknown id.
 */
#include "Entity/PlayerStatus.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IStepPackageManager.h"

#include <algorithm>
#include <map>

namespace {
    // Keeps the packages that are sold one after the other, and which of them the player has.
    class StepPackageManager final : public EntityDataManager, public Fills<IStepPackageManager> {
    public:
        StepPackageManager() : EntityDataManager(DataKeeper::StepPackageManager) {}

        void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override
        {
            // A status without such packages leaves the former list standing rather than clearing
            // it.
            if (!status->productInStepByPackageShop.empty())
                _products = status->productInStepByPackageShop;
        }

        std::shared_ptr<ShopProduct> GetProduct(int productId) const override
        {
            const auto found = std::ranges::find(_products, productId, &ShopProduct::_id);
            return found == _products.end() ? nullptr : *found;
        }
        ShopProducts GetAllProducts() const override { return _products; }
        std::shared_ptr<ProductStatus> FindProductStatus(int productId) const override
        {
            const auto found = _statuses.find(productId);
            return found == _statuses.end() ? nullptr : found->second;
        }
        void SetProductStatus(std::shared_ptr<ProductStatus> status) override
        {
            // Null is skipped. The id is read before the assignment moves the pointer away; a
            // second status for the same id replaces the first.
            if (status)
                _statuses[status->productId] = std::move(status);
        }
        void SetProductStatuses(const ProductStatuses& statuses) override
        {
            for (const std::shared_ptr<ProductStatus>& status : statuses)
                SetProductStatus(status);
        }

    private:
        ShopProducts _products;
        std::map<int, std::shared_ptr<ProductStatus>> _statuses;
    };
}

DATA_MANAGER(StepPackageManager)
