#pragma once

// Fills in what the lower layers ask of those above them.
void ConnectLayers();
void DisconnectLayers();
// These two alone serve scenes without a main frame.
void PrepareLogs();
void ConnectLabels();
